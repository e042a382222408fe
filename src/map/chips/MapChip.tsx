/*
 * Draws one rounded chip with an optional icon, whose colors tell whether it is chosen, ordinary
 * or quiet; touches go straight to `Tap`.
 */
import { StyleSheet } from "react-native";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { Tap, type TapProps } from "../../ui/kit/Tap";
import { Txt } from "../../ui/kit/Txt";
import { edgeOf, FS, LIFT, R, SP, usePalette } from "../../ui/theme";

interface MapChipProps extends Pick<TapProps, "onPress" | "onLongPress" | "testID"> {
  label: string;
  icon?: IconName;
  isOn?: boolean;
  /** Steps back behind the others. */
  isQuiet?: boolean;
}

/** A chip that floats over the map. */
export function MapChip({ label, icon, isOn = false, isQuiet = false, ...press }: MapChipProps) {
  const c = usePalette();
  // Being chosen outweighs being quiet, here and in the background below: a chip that is both gets
  // the accent colors.
  const ink = isOn ? c.accentInk : isQuiet ? c.muted : c.ink;
  return (
    <Tap
      {...press}
      aria-selected={isOn}
      hitSlop={4}
      style={[
        styles.chip,
        {
          backgroundColor: isOn ? c.accent : isQuiet ? c.card2 : c.card,
          borderColor: isOn ? c.accent : edgeOf(c),
        },
      ]}
    >
      {icon && <Icon name={icon} color={isOn ? c.accentInk : c.accent} size={16} />}
      <Txt size={FS.sm} weight="700" color={ink} numberOfLines={1} style={styles.label}>
        {label}
      </Txt>
    </Tap>
  );
}

/**
 * The label may shrink, so a long one is cut to one line within the 180 of the chip instead of
 * pushing the icon out. With the `hitSlop` of 4 above and below, a chip 38 high takes touches over
 * 46.
 */
const styles = StyleSheet.create({
  chip: {
    minHeight: 38,
    maxWidth: 180,
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingHorizontal: SP.s3,
    borderWidth: 1,
    borderRadius: R.pill,
    boxShadow: LIFT.chip,
  },
  label: { flexShrink: 1 },
});
