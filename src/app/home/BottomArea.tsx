// What lies on the map's lower edge: notes and questions and, before a trip, the knob that starts it.
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { useSource } from "../../core/useSource";
import { stopNarration } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { useInsets } from "../../platform/insets";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Pair, Tap, Txt } from "../../ui/kit";
import { R, SP, TAP, usePalette } from "../../ui/theme";
import * as drive from "../root/drive";
import * as layout from "../root/layout";
import * as notes from "../root/notes";
import { useTellsStory } from "./panel/sound";
import { useHud } from "./panel/useHud";
import { StartArea } from "./StartArea";
import { TRIP_KNOB_OVER } from "./TripButton";
import { UpdateCard } from "./UpdateCard";

const measure = ({ nativeEvent }: LayoutChangeEvent): void =>
  layout.lay({ bottomHeight: Math.round(nativeEvent.layout.height) });

export function BottomArea() {
  const running = useSource(drive, (its) => its.running);
  const hud = useHud();
  const inset = useInsets().bottom;
  // On the road it stands on the panel, clear of the knob that reaches above it.
  const place = running
    ? { bottom: hud.height, paddingBottom: TRIP_KNOB_OVER - SP.s4 }
    : { bottom: 0, paddingBottom: inset + SP.s4 };
  return (
    <View onLayout={measure} style={[styles.column, place]}>
      <Note />
      {running ? <IdleCard /> : <UpdateCard />}
      <StopStory />
      {!running && <StartArea />}
    </View>
  );
}

function Note() {
  const c = usePalette();
  const text = useSource(notes);
  if (!text) return null;
  return (
    <Card onPress={notes.clearNote} style={styles.note} testID="note">
      <Txt weight="600" color={c.accent} aria-live="polite">
        {text}
      </Txt>
    </Card>
  );
}

function IdleCard() {
  const c = usePalette();
  const isAsked = useSource(drive, (its) => its.idlePrompt);
  if (!isAsked) return null;
  return (
    <Card style={{ borderColor: c.accent }} testID="idle-trip-card">
      <Txt weight="700">{t("idle_trip_title")}</Txt>
      <Pair>
        <Btn
          block
          title={t("idle_trip_stop")}
          onPress={() => void drive.stopDrive("idle_prompt")}
          testID="idle-trip-stop"
        />
        <Btn
          block
          variant="primary"
          title={t("idle_trip_ok")}
          onPress={drive.stayDriving}
          testID="idle-trip-ok"
        />
      </Pair>
    </Card>
  );
}

/** The pulled-up panel has a button of its own for it. */
function StopStory() {
  const c = usePalette();
  const tellsStory = useTellsStory();
  const running = useSource(drive, (its) => its.running);
  const isPulledUp = useSource(layout, (its) => its.hudPos > 0);
  if (!tellsStory || (running && isPulledUp)) return null;
  return (
    <Tap
      onPress={stopNarration}
      testID="stop-story-btn"
      style={[styles.stopStory, { backgroundColor: c.card, borderColor: c.accent }]}
    >
      <Icon name="stop" color={c.accent} size={18} />
      <Txt weight="800">{t("narr_stop")}</Txt>
    </Tap>
  );
}

const styles = StyleSheet.create({
  column: {
    position: "absolute",
    left: 0,
    right: 0,
    gap: SP.s2,
    paddingHorizontal: SP.s3,
    pointerEvents: "box-none",
  },
  note: { paddingVertical: SP.s2, paddingHorizontal: SP.s3 },
  stopStory: {
    minHeight: TAP,
    alignSelf: "center",
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s2,
    paddingHorizontal: SP.s4,
    borderWidth: 1,
    borderRadius: R.pill,
    boxShadow: "0 2px 8px rgba(0,0,0,0.2)",
  },
});
