// What to do next on the way, over the map: read at a glance, at arm's length, in the sun.
import { StyleSheet, useWindowDimensions, View } from "react-native";
import { useSource } from "../../../core/screens/useSource";
import { derive } from "../../../core/state/derive";
import { t } from "../../../i18n/engine";
import { ManeuverArrow } from "../../../nav/guidance/ManeuverArrow";
import { nextManeuver, thenManeuver } from "../../../nav/route/ahead";
import { type Maneuver, routeState } from "../../../nav/routeState";
import { Txt } from "../../../ui/kit";
import { FS, FS_HUD, mix, R, SP, usePalette, withAlpha } from "../../../ui/theme";
import { LimitSign } from "../../../ui/widgets/LimitSign";
import * as appearance from "../../root/appearance";
import { useLimit, useSpeeding, useSpeedText } from "./speed";
import { type RoadLabel, roadLabel, turnDistance } from "./turnTexts";

/**
 * Both are worked out again when the route state changes. Either may have no maneuver to give,
 * which is why the readers below use `?.` or test first.
 */
const next = derive([routeState], nextManeuver);
const afterNext = derive([routeState], thenManeuver);

/** The same in every theme: it stands on the accent colour. */
const INK = "#0b1015";
/** Where the screen is narrower, the road's name stands under the distance and has a line to itself. */
const WIDE = 600;

/**
 * Draws nothing without a next maneuver. From a width of 600 the road stands between distance and
 * speed; at 599 it moves to a line of its own below them.
 */
export function TurnCard() {
  // Takes only the maneuver, not its distance. The distance changes far more often and is read in
  // Distance, so an approach to the same turn need not redraw the whole card.
  const m = useSource(next, (turn) => turn?.m);
  const c = usePalette();
  const dark = useSource(appearance, (its) => its.dark);
  const isWide = useWindowDimensions().width >= WIDE;
  // Stands after the hooks, which must run on every render whether or not there is a turn.
  if (!m) return null;
  // Is null for a road with nothing to show; `road` is then null too, and neither layout draws a
  // frame for it.
  const label = roadLabel(m);
  const road = label && <Road {...label} isWide={isWide} />;
  return (
    <View style={styles.whole}>
      <View style={[styles.card, { backgroundColor: withAlpha(c.accent, dark ? 0.92 : 0.95) }]} testID="turn">
        <ManeuverArrow m={m} size={52} color={INK} />
        <View style={styles.way}>
          <View style={styles.line}>
            <Distance isWide={isWide} />
            {isWide && road}
            <Speed />
          </View>
          {!isWide && road}
        </View>
      </View>
      {/* Nothing of the map shines through: names would mingle with its small letters. */}
      <Then background={mix(c.accent, c.card, dark ? 0.25 : 0.65)} ink={dark ? c.ink : INK} />
    </View>
  );
}

/**
 * On a narrow screen it fills the line and so keeps the speed at the right edge. On a wide one it
 * takes only the room it needs, since the road follows it.
 */
function Distance({ isWide }: { isWide: boolean }) {
  // Selects the finished text and not the metres: 231 and 234 both give 230, so the figure is
  // drawn again only when it reads differently.
  const distance = useSource(next, (turn) => turn && turnDistance(turn.dist));
  return (
    <Txt
      size={FS_HUD.turnDist}
      weight="800"
      color={INK}
      fit={0.6}
      style={[styles.distance, !isWide && styles.fill]}
      testID="turn-distance"
    >
      {distance}
    </Txt>
  );
}

/**
 * On a wide screen the label shares its line with the distance and the speed, hence the cap of 96
 * on its width. On a narrow one it may grow to the full width of its line.
 */
const Road = ({ text, ref, isWide }: RoadLabel & { isWide: boolean }) => (
  <View style={[styles.road, isWide && styles.roadWide]} testID="hud-road-ref">
    <Txt size={ref || !isWide ? FS.md : FS.cap} weight={ref ? "800" : "700"} color={INK} fit={0.75}>
      {text}
    </Txt>
  </View>
);

/**
 * Speed and limit are repeated here because the collapsed handle leaves them out while a maneuver
 * is ahead.
 */
function Speed() {
  const c = usePalette();
  const limit = useLimit();
  const isSpeeding = useSpeeding();
  // Ink and fill change together: dark on the accent card, white on the danger colour that appears
  // behind the figures when speeding.
  const ink = isSpeeding ? "#ffffff" : INK;
  return (
    <View style={styles.right}>
      {limit !== null && <LimitSign value={limit} size={40} />}
      <View style={[styles.speed, isSpeeding && [styles.speeding, { backgroundColor: c.danger }]]}>
        <Txt size={FS_HUD.stripSpeed} weight="800" color={ink} style={styles.figure} testID="turn-speed">
          {useSpeedText()}
        </Txt>
        <Txt size={11} weight="700" color={ink} center>
          {t("kmh")}
        </Txt>
      </View>
    </View>
  );
}

/**
 * Has its own source, so a missing second maneuver removes only this strip and leaves the card as
 * it is. The colours come from TurnCard, because the mixed background is lighter or darker with
 * the theme and the ink has to match it.
 */
function Then({ background, ink }: { background: string; ink: string }) {
  const m: Maneuver | undefined = useSource(afterNext, (turn) => turn?.m);
  if (!m) return null;
  return (
    <View style={[styles.after, { backgroundColor: background }]} testID="hud-then">
      <Txt size={FS.cap} weight="700" color={ink}>
        {t("hud_then")}
      </Txt>
      <ManeuverArrow m={m} size={22} color={ink} />
    </View>
  );
}

/**
 * Shared by the card and the strip below it, so that their outlines stay alike.
 */
const EDGE = { borderWidth: 1, borderColor: "rgba(255,255,255,0.22)" };

/**
 * The card lies over the map and has nothing to press, so `pointerEvents` lets touches through to
 * what is beneath.
 */
const styles = StyleSheet.create({
  whole: { gap: SP.s1, pointerEvents: "none" },
  card: {
    ...EDGE,
    flexDirection: "row",
    alignItems: "center",
    gap: 14,
    paddingVertical: SP.s2,
    paddingHorizontal: SP.s3,
    borderRadius: 16,
  },
  way: { flex: 1, alignItems: "flex-start" },
  line: { alignSelf: "stretch", flexDirection: "row", alignItems: "center", gap: 14 },
  distance: { letterSpacing: -1, lineHeight: 52 },
  fill: { flex: 1 },
  road: {
    maxWidth: "100%",
    paddingHorizontal: SP.s2,
    borderWidth: 1.5,
    borderColor: "rgba(11,16,21,0.5)",
    borderRadius: R.sm,
    // Lighter than the card, whose accent is dark by day: small dark letters would drown in it.
    backgroundColor: "rgba(255,255,255,0.2)",
  },
  roadWide: { maxWidth: 96 },
  right: { marginLeft: "auto", flexDirection: "row", alignItems: "center", gap: SP.s1 },
  speed: { alignItems: "center" },
  speeding: { paddingHorizontal: SP.s2, borderRadius: R.sm },
  figure: { lineHeight: 42 },
  after: {
    ...EDGE,
    alignSelf: "flex-start",
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s2,
    paddingVertical: SP.s1,
    paddingHorizontal: SP.s3,
    borderRadius: R.md,
  },
});
