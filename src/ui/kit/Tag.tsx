import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { edgeOf, FS, type Palette, R, SP, tint, usePalette } from "../theme";
import { Txt } from "./Txt";

interface TagProps {
  label: string;
  /** Writes, frames and tints it in a colour; without one it is plain. */
  color?: string;
  /** The colour without the tint. */
  outline?: boolean;
  icon?: IconName;
  c?: Palette;
  testID?: string;
}

/** A small label that only tells: a status, a skill, a badge of a place. */
export function Tag({ label, color, outline, icon, c: own, testID }: TagProps) {
  const c = usePalette(own);
  const ground = color ? (outline ? "transparent" : tint(color)) : c.card2;
  return (
    <View style={[styles.tag, { backgroundColor: ground, borderColor: color ?? edgeOf(c) }]} testID={testID}>
      {icon && <Icon name={icon} color={color ?? c.ink} size={14} />}
      <Txt c={c} size={FS.sm} weight="600" color={color} style={styles.label}>
        {label}
      </Txt>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    flexShrink: 1,
    flexDirection: "row",
    alignItems: "center",
    alignSelf: "flex-start",
    gap: SP.s1,
    paddingHorizontal: SP.s2,
    paddingVertical: 2,
    borderWidth: 1,
    borderRadius: R.sm,
  },
  // A browser would let the longest word widen it.
  label: { flexShrink: 1, minWidth: 0 },
});
