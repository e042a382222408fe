// What the driving panel shows when it is pulled up: large buttons for the voice, and how the drive goes.
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { CATS, fmtBytes, onChange, read, total } from "../../../core/asking/netusage";
import { useSource } from "../../../core/screens/useSource";
import { stopNarration } from "../../../drive/voice/voiceQueue";
import { guideState } from "../../../guide/guideState";
import { t } from "../../../i18n/engine";
import { useInsets } from "../../../platform/insets";
import { Icon } from "../../../ui/icons/Icon";
import { Txt, tapHaptic } from "../../../ui/kit";
import { FS, FS_HUD, R, SP, usePalette } from "../../../ui/theme";
import { Eq } from "../../../ui/widgets/Eq";
import { LimitSign } from "../../../ui/widgets/LimitSign";
import * as drive from "../../root/drive";
import * as voiceControls from "../../root/voiceControls";
import { ActBtn } from "./ActBtn";
import { ModeButtons } from "./ModeButtons";
import { soundOffer, useIsHeard, useSoundLevel, useTellsStory, voiceState } from "./sound";
import { useLimit, useSpeeding, useSpeedText } from "./speed";

/**
 * Controls come first, readings below them. The parts take no props and each reads its own
 * sources, so a new speed redraws the speed and not the buttons. The bottom inset is added to the
 * padding to keep the last line clear of the system's own bar.
 */
export function PanelBody() {
  const c = usePalette();
  return (
    <View style={[styles.body, { paddingBottom: useInsets().bottom + SP.s3 }]}>
      <View style={styles.actions}>
        <SoundTile />
        <StoryTile />
      </View>
      <ModeButtons />
      <View style={[styles.divider, { backgroundColor: c.line }]} />
      <Place />
      <View style={styles.state}>
        <SpeedNow />
        <VoiceNow />
        <WeakGps />
        <TripKm />
      </View>
      <Traffic />
    </View>
  );
}

/**
 * Calls the same cycleSound as the button on the handle and reads the same level, so the two stay
 * in step. The icon only tells off from not off; the label tells all three levels apart.
 */
function SoundTile() {
  const level = useSoundLevel();
  return (
    <ActBtn
      icon={level === "off" ? "volume" : "stop"}
      label={soundOffer(level)}
      onPress={voiceControls.cycleSound}
      testID="hud-mute"
    />
  );
}

/**
 * The tile itself is quiet, and a story that ends gives no sound as an answer, so the touch is
 * confirmed here.
 */
function stopStory(): void {
  tapHaptic();
  stopNarration();
}

function StoryTile() {
  // Speech of another kind than a story leaves the tile offering to tell one. The two keys make
  // React replace the button instead of changing it in place.
  if (useTellsStory())
    return (
      <ActBtn
        key="stop"
        primary
        icon="stop"
        label={t("narr_stop")}
        onPress={stopStory}
        testID="hud-stop-story"
      />
    );
  const tell = () => void voiceControls.narrateNow();
  // A button of its own: a second quick touch on the other one is not meant for it.
  return <ActBtn key="tell" primary icon="play" label={t("narr_tell")} onPress={tell} testID="hud-tell" />;
}

/**
 * An empty road takes its line away altogether instead of leaving a gap.
 */
function Place() {
  const where = useSource(guideState, (guide) => guide.where);
  const road = useSource(guideState, (guide) => guide.road);
  return (
    <View>
      <Txt weight="700" numberOfLines={1}>
        {where.toUpperCase()}
      </Txt>
      {road !== "" && (
        <Txt size={FS.sm} weight="500" dim numberOfLines={1}>
          {road}
        </Txt>
      )}
    </View>
  );
}

/**
 * A fragment and not a View: the sign and the figures become items of the wrapping row themselves
 * and get its gaps.
 */
function SpeedNow() {
  const c = usePalette();
  const limit = useLimit();
  const color = useSpeeding() ? c.danger : c.ink;
  return (
    <>
      {limit !== null && <LimitSign value={limit} />}
      <View style={styles.figures}>
        <Txt size={FS_HUD.speed} weight="800" color={color}>
          {useSpeedText()}
        </Txt>
        <Txt size={11} weight="600" dim>
          {t("kmh")}
        </Txt>
      </View>
    </>
  );
}

/**
 * Narrows any string to a key that `ENGINE` has. Inherited names do not count: "toString" gives
 * false, where the `in` operator would give true. `ENGINE` may stand below, since this runs only
 * after the module has loaded.
 */
const isEngine = (name: string): name is keyof typeof ENGINE => Object.hasOwn(ENGINE, name);
const ENGINE = {
  gemini: "hud_eng_gemini",
  google: "hud_eng_google",
  yandex: "hud_eng_yandex",
  phone: "hud_eng_phone",
} as const;

/** Whether the voice speaks, and with whose. */
function VoiceNow() {
  const c = usePalette();
  const level = useSoundLevel();
  const chosen = useSource(voiceControls, (its) => its.engine);
  // What the voice itself reports goes before what was chosen. With `||` an empty name falls back
  // to the choice too, which `??` would not do.
  const engine = useSource(voiceState, (voice) => voice.engine) || chosen;
  // At the alerts level the badge names the level instead of the engine. An engine without an
  // entry gives an empty text, and with it no badge. With the sound off the engine is still named,
  // in the muted colour.
  const text = level === "alerts" ? t("snd_alerts") : isEngine(engine) ? t(ENGINE[engine]) : "";
  const background = level === "all" ? "rgba(91,212,138,0.14)" : "rgba(140,150,162,0.14)";
  return (
    <>
      <Eq color={c.accent} muted={c.muted} on={useIsHeard()} isMuted={level === "off"} />
      {text !== "" && (
        <Badge background={background} color={level === "off" ? c.muted : c.good} testID="hud-engine">
          {text}
        </Badge>
      )}
    </>
  );
}

/** In metres; beyond it the position may be on another road. */
const GPS_WEAK_M = 30;

function WeakGps() {
  const c = usePalette();
  // One number says both whether the signal is weak and by how much. No accuracy, or exactly 30,
  // gives 0 and no badge; 41.7 gives 42. A weak value is above 30, so it can never round to the 0
  // that means fine.
  const weakM = useSource(guideState, ({ acc }) => (acc !== null && acc > GPS_WEAK_M ? Math.round(acc) : 0));
  if (!weakM) return null;
  return (
    <Badge
      background="rgba(214,69,53,0.14)"
      color={c.danger}
      icon={<Icon name="crosshair" color={c.danger} size={12} />}
      testID="hud-gps-weak"
    >
      {t("gps_weak", { n: weakM })}
    </Badge>
  );
}

/**
 * The children are text only, as they go into a single line of Txt; anything drawn comes in
 * through `icon`.
 */
interface BadgeProps {
  background: string;
  color: string;
  icon?: ReactNode;
  children: string;
  testID: string;
}

const Badge = ({ background, color, icon, children, testID }: BadgeProps) => (
  <View style={[styles.badge, { backgroundColor: background }]} testID={testID}>
    {icon}
    <Txt size={12.5} weight="700" color={color} numberOfLines={1}>
      {children}
    </Txt>
  </View>
);

/**
 * Selected as the finished text, so 2.96 and 3.04 are both "3.0" and cause no new drawing between
 * them.
 */
function TripKm() {
  const c = usePalette();
  const km = useSource(drive, (its) => its.km.toFixed(1));
  return (
    <View style={[styles.figures, styles.atEnd]}>
      <Txt size={FS_HUD.tripKm} weight="800" color={c.accent} testID="hud-trip-km">
        {km}
      </Txt>
      <Txt size={11} dim>
        {t("unit_km")}
      </Txt>
    </View>
  );
}

/** By what the data was for, and all of it together. */
function trafficText(): string {
  // The empty text is the sign for Traffic to draw nothing, instead of a heading with a zero.
  if (total() === 0) return "";
  const counters = read();
  // Categories without data drop out; the rest keep the order of `CATS`, so parts do not change
  // places as the counters grow.
  const parts = CATS.filter((cat) => counters[cat] > 0).map(
    (cat) => `${t(`net_${cat}`)} ${fmtBytes(counters[cat])}`,
  );
  return `${t("net_head")}: ${parts.join(" · ")} - ${t("net_total")} ${fmtBytes(total())}`;
}
/**
 * Pairs the text with the counters' own onChange, the shape in which useSource takes a source.
 */
const traffic = { read: trafficText, onChange };

function Traffic() {
  const text = useSource(traffic);
  if (!text) return null;
  return (
    <Txt size={FS.cap} dim testID="hud-traffic">
      {text}
    </Txt>
  );
}

/**
 * The row of readings wraps, since sign, engine and GPS badges come and go. The automatic margin
 * of `atEnd` pushes the kilometres to the right end of whichever line they land on.
 */
const styles = StyleSheet.create({
  body: { gap: SP.s2, paddingHorizontal: SP.s3 },
  actions: { flexDirection: "row", gap: SP.s3 },
  divider: { height: 1 },
  state: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 10, rowGap: SP.s1 },
  figures: { flexDirection: "row", alignItems: "baseline", gap: 3 },
  atEnd: { marginLeft: "auto" },
  badge: {
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s1,
    paddingVertical: 3,
    paddingHorizontal: SP.s2,
    borderRadius: R.pill,
  },
});
