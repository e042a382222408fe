/*
 * Draws a small label with the difference in minutes above a pointer to the place on the map. A
 * tap passes the variant's tag to `selectVariant`, and nothing is kept here. The palette comes
 * from the caller.
 */
import { StyleSheet, View } from "react-native";
import { selectVariant } from "../../nav/route/planning";
import { Tap, Txt } from "../../ui/kit";
import { edgeOf, FS, LIFT, type Palette, R, SP } from "../../ui/theme";
import type { AltDivergence } from "./divergences";
import { differenceText } from "./routeTexts";

/** Stands where another way turns off, and takes it. */
export function TurnOffPill({ turnOff: { tag, diffMin }, c }: { turnOff: AltDivergence; c: Palette }) {
  return (
    <View style={styles.stand}>
      <Tap
        onPress={() => selectVariant(tag)}
        hitSlop={8}
        testID={`turn-off-${tag}`}
        style={[styles.pill, { backgroundColor: c.card, borderColor: edgeOf(c) }]}
      >
        <Txt c={c} size={FS.cap} weight="700" center numberOfLines={2}>
          {differenceText(diffMin)}
        </Txt>
      </Tap>
      <View style={[styles.foot, { borderTopColor: c.card }]} />
    </View>
  );
}

/**
 * The foot has no size of its own: its coloured top border between two transparent sides makes a
 * triangle 12 wide and 7 high, pointing down. The margin of -1 lays it over the pill's border, so
 * that no line parts them.
 */
const styles = StyleSheet.create({
  stand: { alignItems: "center" },
  pill: {
    width: 108,
    paddingVertical: SP.s1,
    paddingHorizontal: SP.s2,
    borderWidth: 1,
    borderRadius: R.md,
    boxShadow: LIFT.chip,
  },
  foot: {
    width: 0,
    height: 0,
    marginTop: -1,
    borderLeftWidth: 6,
    borderRightWidth: 6,
    borderTopWidth: 7,
    borderLeftColor: "transparent",
    borderRightColor: "transparent",
  },
});
