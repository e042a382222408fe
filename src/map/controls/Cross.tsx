import { StyleSheet, View } from "react-native";
import { Icon } from "../../ui/icons/Icon";
import { R, usePalette, withAlpha } from "../../ui/theme";

/** Stands fixed on the middle of a map that is moved beneath it. */
export function Cross() {
  const c = usePalette();
  return (
    <View style={styles.middle}>
      <View style={[styles.disc, { backgroundColor: withAlpha(c.card, 0.72) }]}>
        <Icon name="crosshair" color={c.accent} size={36} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  middle: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
    pointerEvents: "none",
  },
  disc: { borderRadius: R.pill },
});
