// What always shows of the driving panel: the knob that ends the trip, the sound, and the way left or the speed.
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { useSource } from "../../../core/screens/useSource";
import { derive } from "../../../core/state/derive";
import { t } from "../../../i18n/engine";
import { nextManeuver } from "../../../nav/route/ahead";
import { routeState } from "../../../nav/routeState";
import { Tap, Txt } from "../../../ui/kit";
import { FS, FS_HUD, R, SP, usePalette, withAlpha } from "../../../ui/theme";
import { Eq } from "../../../ui/widgets/Eq";
import { LimitSign } from "../../../ui/widgets/LimitSign";
import * as drive from "../../root/drive";
import * as layout from "../../root/layout";
import { cycleSound } from "../../root/voiceControls";
import { TRIP_KNOB_SIZE, TripButton } from "../TripButton";
import { WayLeft } from "../WayLeft";
import { soundOffer, useIsHeard, useSoundLevel } from "./sound";
import { useLimit, useSpeeding, useSpeedText } from "./speed";

/**
 * Whether a maneuver lies ahead, reduced to yes or no. The left side needs no more, and the answer
 * stays the same while the distance to the turn shrinks.
 */
const hasTurn = derive([routeState], () => nextManeuver() !== null);

/**
 * Puts the height of the handle into the shared layout, from which useHud works out the collapsed
 * height of the panel. Rounding keeps fractions from counting as a change: 103.6 and 104.2 are
 * both stored as 104.
 */
const measure = ({ nativeEvent }: LayoutChangeEvent): void =>
  layout.lay({ handleHeight: Math.round(nativeEvent.layout.height) });

/**
 * The outer cells of the strip take equal shares and the middle one has the knob's width, so the
 * knob stays centred even when the left side shows nothing. What the knob reports through
 * onHoldChange goes up to DrivingPanel, which stops the handle from dragging the panel while the
 * knob is held.
 */
export function HudHandle({ onHoldChange }: { onHoldChange: (isHeld: boolean) => void }) {
  const c = usePalette();
  const grip = <View style={[styles.grip, { backgroundColor: c.muted }]} />;
  return (
    <View onLayout={measure} style={styles.handle}>
      <View style={styles.grips}>
        {grip}
        <View style={styles.middle} />
        {grip}
      </View>
      <View style={[styles.strip, { borderColor: c.line }]}>
        <View style={styles.side}>
          <LeftSide />
        </View>
        <View style={styles.middle}>
          <Knob onHoldChange={onHoldChange} />
        </View>
        <View style={[styles.side, styles.right]}>
          <SoundButton />
        </View>
      </View>
    </View>
  );
}

/**
 * Pulled up, the panel shows the speed in its body, so this side stays empty. Collapsed, a
 * destination puts the way left here. Without one the speed stands here, unless a maneuver is
 * ahead: then the turn card carries speed and limit.
 */
function LeftSide() {
  // All three sources are read before the first return, because hooks must run in the same order
  // on every render.
  const isCollapsed = useSource(layout, ({ hudPos }) => hudPos === 0);
  const hasDest = useSource(routeState, ({ dest }) => dest !== null);
  const isOnTurnCard = useSource(hasTurn);
  if (!isCollapsed) return null;
  if (hasDest) return <WayLeft />;
  return isOnTurnCard ? null : <SpeedAndLimit />;
}

/**
 * An unknown limit leaves out the sign and gives its room to the speed. The colour changes only
 * beyond the tolerance of 5 km/h: with a limit of 90, a speed of 95 is still plain and 96 is not.
 */
function SpeedAndLimit() {
  const c = usePalette();
  const limit = useLimit();
  const isSpeeding = useSpeeding();
  return (
    <View style={styles.speeds}>
      {limit !== null && <LimitSign value={limit} size={40} />}
      <View style={styles.speed}>
        <Txt
          size={FS_HUD.stripSpeed}
          weight="800"
          color={isSpeeding ? c.danger : c.ink}
          fit={0.6}
          style={styles.figure}
          testID="hud-speed"
        >
          {useSpeedText()}
        </Txt>
        <Txt size={FS.md} weight="600" dim numberOfLines={1} style={styles.unit}>
          {t("kmh")}
        </Txt>
      </View>
    </View>
  );
}

const start = (): void => void drive.startDrive("center_btn");
const stop = (): void => void drive.stopDrive("center_btn");

/**
 * One decimal is kept before comparing, so 12.26 and 12.34 are both 12.3 and the knob is not drawn
 * again between them.
 */
function Knob({ onHoldChange }: { onHoldChange: (isHeld: boolean) => void }) {
  // As exact as it is shown.
  const km = useSource(drive, (its) => Number(its.km.toFixed(1)));
  return (
    <TripButton
      running
      km={km}
      onStart={start}
      onStop={stop}
      onHoldChange={onHoldChange}
      testID="trip-toggle"
    />
  );
}

/**
 * The label tells what the next press will do, while border, fill and bars show the level that
 * holds now.
 */
function SoundButton() {
  const c = usePalette();
  const level = useSoundLevel();
  // Each level needs its own pair here: the result is taken apart at once, and a level without an
  // entry would throw.
  const [border, fill] = {
    all: [withAlpha(c.accent, 0.45), withAlpha(c.accent, 0.12)],
    alerts: [withAlpha(c.accent, 0.3), "transparent"],
    off: [c.line, "transparent"],
  }[level];
  return (
    <Tap
      label={soundOffer(level)}
      onPress={cycleSound}
      hitSlop={10}
      testID="hud-eq-mute"
      style={[styles.sound, { borderColor: border, backgroundColor: fill }]}
    >
      <Eq color={c.accent} muted={c.muted} on={useIsHeard()} isMuted={level === "off"} />
    </Tap>
  );
}

/**
 * `middle` is both the gap between the grips and the cell of the knob, so a new knob size moves
 * the two together.
 */
const styles = StyleSheet.create({
  handle: { paddingHorizontal: SP.s3, paddingBottom: SP.s2 },
  // The knob lies over the middle.
  grips: { flexDirection: "row", justifyContent: "space-around", paddingVertical: 6 },
  grip: { width: 36, height: 4, borderRadius: 2, opacity: 0.5 },
  strip: {
    flexDirection: "row",
    alignItems: "center",
    paddingBottom: SP.s1,
    borderWidth: 1,
    borderRadius: R.lg,
  },
  side: { flex: 1, paddingHorizontal: SP.s2 },
  right: { alignItems: "flex-end" },
  middle: { width: TRIP_KNOB_SIZE },
  speeds: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  speed: { flex: 1 },
  figure: { lineHeight: 42 },
  unit: { marginTop: -2 },
  sound: {
    width: 56,
    height: 56,
    borderWidth: 1,
    borderRadius: R.pill,
    alignItems: "center",
    justifyContent: "center",
  },
});
