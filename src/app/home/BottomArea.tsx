// What lies on the map's lower edge: notes and questions and, before a trip, the knob that starts it.
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { stopNarration } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { PillButton } from "../../map/controls/PillButton";
import { useInsets } from "../../platform/insets";
import { Btn, Card, Pair, Txt } from "../../ui/kit";
import { SP, usePalette } from "../../ui/theme";
import * as drive from "../root/drive";
import * as layout from "../root/layout";
import { NoteOnMap } from "./Note";
import { useTellsStory } from "./panel/sound";
import { useHud } from "./panel/useHud";
import { StartArea } from "./StartArea";
import { TRIP_KNOB_OVER } from "./TripButton";
import { UpdateCard } from "./UpdateCard";

/**
 * The height takes in the column's own bottom padding but not its distance from the screen's edge,
 * so during a trip the panel beneath is not counted. It is told again whenever a note or card
 * coming or going changes the column's height.
 */
const measure = ({ nativeEvent }: LayoutChangeEvent): void =>
  layout.lay({ bottomHeight: Math.round(nativeEvent.layout.height) });

/**
 * One running flag decides both where the column stands and what it holds. Before a trip it sits
 * on the screen's edge with the update card and the start area; during one it moves up by the
 * panel's height and holds the idle question instead.
 */
export function BottomArea() {
  const running = useSource(drive, (its) => its.running);
  const hud = useHud();
  // Counts only before a trip; during one the panel's height takes its place below the column.
  const inset = useInsets().bottom;
  // On the road it stands on the panel, clear of the knob that reaches above it.
  const place = running
    ? { bottom: hud.height, paddingBottom: TRIP_KNOB_OVER - SP.s4 }
    : { bottom: 0, paddingBottom: inset + SP.s4 };
  return (
    <View onLayout={measure} style={[styles.column, place]}>
      <NoteOnMap />
      {running ? <IdleCard /> : <UpdateCard />}
      <StopStory />
      {!running && <StartArea />}
    </View>
  );
}

/**
 * BottomArea mounts it only while a trip runs. Neither button hides the card itself: it goes when
 * idlePrompt is no longer set or the trip has ended.
 */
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
  // With a trip running and hudPos at 0 the button shows, and with hudPos at 1 it hides. Without a
  // trip hudPos does not matter, as the button shows for as long as a story is told.
  if (!tellsStory || (running && isPulledUp)) return null;
  return (
    <PillButton
      icon="stop"
      title={t("narr_stop")}
      onPress={stopNarration}
      style={{ alignSelf: "center", borderColor: c.accent }}
      testID="stop-story-btn"
    />
  );
}

/**
 * The column spans the full width, so box-none lets touches beside and between its cards through
 * to the map, while the cards still get their own.
 */
const styles = StyleSheet.create({
  column: {
    position: "absolute",
    left: 0,
    right: 0,
    gap: SP.s2,
    paddingHorizontal: SP.s3,
    pointerEvents: "box-none",
  },
});
