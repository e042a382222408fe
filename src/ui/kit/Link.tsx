/*
 * Draws a pressable line of accent-coloured text with an optional icon before it, and leaves what
 * a press does to its owner.
 */
import { StyleSheet } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { FS, type Palette, SP, usePalette } from "../theme";
import { Tap } from "./Tap";
import { Txt } from "./Txt";

interface LinkProps {
  title: string;
  onPress?: () => void;
  icon?: IconName;
  /**
   * Of the text; the icon is drawn 3 larger, so a size of 14 gives an icon of 17.
   */
  size?: number;
  disabled?: boolean;
  c?: Palette;
  testID?: string;
}

/** A line of text that leads on: read more, show the source. */
export function Link({ title, onPress, icon, size = FS.sm, disabled, c: own, testID }: LinkProps) {
  const c = usePalette(own);
  return (
    <Tap
      role="link"
      onPress={onPress}
      disabled={disabled}
      hitSlop={10}
      style={[styles.link, disabled && styles.disabled]}
      testID={testID}
    >
      {icon && <Icon name={icon} color={c.accent} size={size + 3} />}
      <Txt c={c} size={size} weight="700" color={c.accent} style={styles.title}>
        {title}
      </Txt>
    </Tap>
  );
}

/**
 * `alignSelf` keeps the link as wide as its content, where a column would stretch it across. Both
 * the row and its title may shrink, so a long title wraps instead of running over the edge.
 */
const styles = StyleSheet.create({
  link: { flexShrink: 1, flexDirection: "row", alignItems: "center", alignSelf: "flex-start", gap: SP.s1 },
  disabled: { opacity: 0.45 },
  title: { flexShrink: 1 },
});
