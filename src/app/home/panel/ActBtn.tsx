/*
 * Draws one large tile with an icon and a label, and leaves the effect of a press to the caller.
 * The primary form differs only in colours and text; icon and label share one ink, chosen together
 * with the background it has to stand out from.
 */
import { StyleSheet } from "react-native";
import { Icon, type IconName } from "../../../ui/icons/Icon";
import { Tap, Txt } from "../../../ui/kit";
import { FS, R, SP, usePalette } from "../../../ui/theme";

interface ActBtnProps {
  icon: IconName;
  label: string;
  primary?: boolean;
  onPress: () => void;
  testID: string;
}

/** A tile that is hit without looking. It does not vibrate: most of them answer with a sound. */
export function ActBtn({ icon, label, primary = false, onPress, testID }: ActBtnProps) {
  const c = usePalette();
  const ink = primary ? c.accentInk : c.ink;
  return (
    <Tap
      quiet
      onPress={onPress}
      testID={testID}
      style={[styles.tile, { backgroundColor: primary ? c.accent : c.card2 }]}
    >
      <Icon name={icon} color={ink} size={28} />
      <Txt
        size={primary ? FS.md : FS.base}
        weight={primary ? "800" : "600"}
        color={ink}
        center
        numberOfLines={2}
      >
        {label}
      </Txt>
    </Tap>
  );
}

/**
 * Tiles in one row share its width equally, and a label of two lines may push the height beyond
 * 84.
 */
const styles = StyleSheet.create({
  tile: {
    flex: 1,
    minHeight: 84,
    alignItems: "center",
    justifyContent: "center",
    gap: SP.s2,
    padding: SP.s2,
    borderRadius: R.lg,
  },
});
