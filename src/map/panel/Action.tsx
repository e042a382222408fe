import { StyleSheet } from "react-native";
import { device } from "../../platform/device";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { Tap, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";

interface ActionProps {
  icon: IconName;
  label: string;
  onPress: () => void;
  /** What the panel is opened for: as wide as the panel. */
  main?: boolean;
  /** The point is that already. */
  isOn?: boolean;
  disabled?: boolean;
  testID?: string;
}

/** One of the things to do with a point: three stand beside each other, with room for two words each. */
export function Action({ icon, label, onPress, main = false, isOn = false, disabled, testID }: ActionProps) {
  const c = usePalette();
  const ink = main ? c.accentInk : c.ink;
  return (
    <Tap
      onPress={onPress}
      disabled={disabled}
      testID={testID}
      style={[
        styles.action,
        main ? styles.main : styles.tile,
        { backgroundColor: main ? c.accent : c.card2 },
        disabled && styles.disabled,
      ]}
    >
      <Icon name={icon} color={isOn ? c.accent : ink} size={main ? 22 : 20} />
      <Txt
        size={main ? FS.md : FS.cap}
        weight={main ? "800" : "600"}
        color={ink}
        center
        numberOfLines={2}
        style={styles.label}
      >
        {label}
      </Txt>
    </Tap>
  );
}

const styles = StyleSheet.create({
  action: { alignItems: "center", justifyContent: "center", borderRadius: R.md },
  main: { width: "100%", minHeight: 52, flexDirection: "row", gap: SP.s2, paddingHorizontal: SP.s4 },
  // Large letters need wider tiles, or words would be cut.
  tile: {
    flexGrow: 1,
    flexBasis: "30%",
    minWidth: 90 * device.window().fontScale,
    minHeight: 64,
    gap: 2,
    padding: SP.s1,
  },
  label: { flexShrink: 1 },
  disabled: { opacity: 0.45 },
});
