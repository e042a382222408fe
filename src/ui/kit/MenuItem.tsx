import { StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { type Palette, SP, usePalette } from "../theme";
import { RowTexts } from "./RowTexts";
import { Tap } from "./Tap";

interface MenuItemProps {
  icon: IconName;
  title: string;
  note?: string;
  /** How many lines the note may take. */
  noteLines?: number;
  onPress?: () => void;
  c?: Palette;
  /** The last of a list has no line below it. */
  last?: boolean;
  testID?: string;
}

const ICON = 22;

/** A row that reaches to the edges of a card or a sheet that keeps its own padding. */
export const ROW_EDGE: ViewStyle = {
  flexDirection: "row",
  alignItems: "center",
  marginHorizontal: -SP.s4,
  paddingHorizontal: SP.s4,
  paddingVertical: SP.s2,
};

/**
 * A row that opens something. It reaches to the edges of a card or a sheet that keeps its own padding,
 * so that the whole width answers to the finger while the icon stands in line with the other content.
 */
export function MenuItem({ icon, title, note, noteLines = 1, onPress, c: own, last, testID }: MenuItemProps) {
  const c = usePalette(own);
  return (
    <Tap
      onPress={onPress}
      testID={testID}
      style={[ROW_EDGE, styles.row]}
      pressedStyle={{ backgroundColor: c.card2 }}
    >
      <Icon name={icon} color={c.accent} size={ICON} />
      <RowTexts c={c} title={title} note={note} noteLines={noteLines} />
      <View style={styles.chevron}>
        <Icon name="chevron-right" color={c.muted} size={20} />
      </View>
      {!last && <View style={[styles.divider, { backgroundColor: c.line }]} />}
    </Tap>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 56, gap: SP.s3 },
  // Its tip, not its canvas, stands in line with the content.
  chevron: { marginRight: -6 },
  divider: {
    position: "absolute",
    left: SP.s4 + ICON + SP.s3,
    right: 0,
    bottom: 0,
    height: StyleSheet.hairlineWidth,
  },
});
