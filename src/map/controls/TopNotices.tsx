// Short lines under the top of the map: which past trip it shows, and how what was just asked of it went.
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { plainDayText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { IconBtn, Txt } from "../../ui/kit";
import { edgeOf, FS, LIFT, R, SP, usePalette } from "../../ui/theme";
import { noticeLine } from "../noticeLine";
import { closePastTrip, pastTrip } from "../pastTrip";
import { FloatingCard } from "./FloatingCard";

/**
 * Stays up as long as `pastTrip` holds a trip; its cross calls `closePastTrip`, and the bar goes
 * when the source is empty.
 */
export function PastTripBar({ top }: { top: number }) {
  const shown = useSource(pastTrip);
  if (!shown) return null;
  const { trip, stops } = shown;
  // An unknown distance gives `false` here and is filtered out before joining, so no empty
  // separator is left. The test is against `undefined`, so a trip of 0 km still names its
  // distance. With 12 km and 2 stops there are three parts, without the distance two.
  const about = [
    plainDayText(trip.from),
    trip.km !== undefined && t("trips_km", { km: trip.km }),
    stops.length ? t("trips_stops", { n: stops.length }) : t("trips_no_stops"),
  ];
  return (
    <FloatingCard top={top} style={styles.bar} testID="past-trip">
      <Txt weight="700" numberOfLines={1} style={styles.text}>
        {about.filter(Boolean).join(" · ")}
      </Txt>
      <IconBtn icon="x" label={t("trips_close_track")} onPress={closePastTrip} testID="past-trip-close" />
    </FloatingCard>
  );
}

/**
 * Null and an empty text both show nothing. When the line goes is decided by `noticeLine`; there
 * is no timer here.
 */
export function SayLine({ top }: { top: number }) {
  const c = usePalette();
  const text = useSource(noticeLine);
  if (!text) return null;
  return (
    <View style={[styles.line, { top }]}>
      <View style={[styles.pill, { backgroundColor: c.card, borderColor: edgeOf(c) }]}>
        <Txt size={FS.base} weight="700" center numberOfLines={3} aria-live="polite" testID="say-line">
          {text}
        </Txt>
      </View>
    </View>
  );
}

/**
 * `line` spans the screen only to centre the pill, and takes no touches, so the map beneath stays
 * usable. The pill is as wide as its text, up to 86% of that: 344 on a screen 400 wide.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "center", gap: 0, padding: 0, paddingLeft: SP.s4 },
  text: { flex: 1 },
  line: { position: "absolute", left: 0, right: 0, alignItems: "center", pointerEvents: "none" },
  pill: {
    maxWidth: "86%",
    paddingVertical: SP.s2,
    paddingHorizontal: SP.s4,
    borderWidth: 1,
    borderRadius: R.lg,
    boxShadow: LIFT.button,
  },
});
