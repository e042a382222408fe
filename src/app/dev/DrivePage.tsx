// A drive to watch: ?page=drive&drive=coast&speed=8. The page takes its positions from the phone alone:
// what it shows is what every feature of the app is given.
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/useSource";
import { t } from "../../i18n/engine";
import { useInsets } from "../../platform/insets";
import { simulatedPhone } from "../../platform/simulatedPhone";
import { Btn, Card, IconBtn, Tap, Txt } from "../../ui/kit";
import { FS, type Palette, R, SP, TAP } from "../../ui/theme";
import type { DevPageProps } from "./DevPages";
import { DriveChoice } from "./drive/DriveChoice";
import { RegionPicture } from "./drive/RegionPicture";
import { TripInfo } from "./drive/TripInfo";
import { follow, leave, trip } from "./drive/trip";

/**
 * From 14, three presses lead to 17 and two to 12. At a limit the buttons stay pressable, but set
 * the number that is already there, so nothing changes.
 */
const ZOOM = { least: 12, start: 14, most: 17 };

/**
 * Holds only the zoom itself. The state of the trip is shared through `trip` and read further
 * down, in `SignalNote` for one, so a change of the signal does not by itself draw the whole page
 * again. Everything above the picture is placed absolutely and therefore adds the insets to its
 * own distance from the edge.
 */
export function DrivePage({ c, isDark, onTurn, onClose }: DevPageProps) {
  const { top, bottom } = useInsets();
  const [zoom, setZoom] = useState(ZOOM.start);
  // Following begins when the page appears, and `leave` is handed back as the cleanup, so it ends
  // when the page goes. Nothing waits for `follow`: how it fares is seen from the signal.
  useEffect(() => {
    void follow();
    return leave;
  }, []);

  return (
    // About the colour of the land, for the moment until its picture is there.
    <View style={[styles.page, { backgroundColor: isDark ? c.card : c.card2 }]}>
      <RegionPicture zoom={zoom} isDark={isDark} c={c} />
      <View style={[styles.top, { top: top + SP.s3 }]}>
        <Card c={c} style={[styles.floating, styles.buttons]}>
          <IconBtn icon="arrow-left" label="All pages" onPress={onClose} c={c} testID="close-drive" />
        </Card>
        <SignalNote c={c} />
        <Card c={c} style={[styles.floating, styles.buttons]}>
          <IconBtn icon="palette" label={t("map_daynight")} onPress={onTurn} c={c} />
          <ZoomBtn sign="+" label="Zoom in" onPress={() => setZoom(Math.min(zoom + 1, ZOOM.most))} c={c} />
          <ZoomBtn sign="−" label="Zoom out" onPress={() => setZoom(Math.max(zoom - 1, ZOOM.least))} c={c} />
        </Card>
      </View>
      <Card c={c} style={[styles.panel, { bottom: bottom + SP.s3 }]}>
        <TripInfo c={c} />
        {simulatedPhone && <DriveChoice player={simulatedPhone.drive} c={c} />}
      </Card>
    </View>
  );
}

/**
 * The sign is drawn as text and says little when read aloud, so `label` carries the meaning.
 */
function ZoomBtn({ sign, ...its }: { sign: string; label: string; onPress: () => void; c: Palette }) {
  return (
    <Tap label={its.label} onPress={its.onPress} style={styles.zoom}>
      <Txt c={its.c} size={FS.xl} weight="500">
        {sign}
      </Txt>
    </Tap>
  );
}

/**
 * Keys of texts for every signal but "found", which needs no note. A new kind of signal needs an
 * entry here. "refused" and "blocked" share their text and differ in the button that `SignalNote`
 * adds.
 */
const NOTES = {
  seeking: "loc_seek_t",
  lost: "no_geo",
  refused: "loc_denied_t",
  blocked: "loc_denied_t",
} as const;

function SignalNote({ c }: { c: Palette }) {
  const { signal } = useSource(trip);
  // The empty view still takes up the free width of the row. Without it the card with the zoom
  // buttons would slide left, next to the arrow, as soon as a position is found.
  if (signal === "found") return <View style={styles.note} />;
  // Seeking is a normal state and keeps the colour of ordinary text; the others are shown as
  // trouble. Only after "refused" is there a button, which calls `follow` again; "blocked" gets
  // the text alone.
  return (
    <View style={styles.note}>
      <Card c={c} style={[styles.floating, styles.noteCard]}>
        <Txt
          c={c}
          weight="700"
          color={signal === "seeking" ? c.ink : c.danger}
          center
          role="status"
          testID="signal"
        >
          {t(NOTES[signal])}
        </Txt>
        {signal === "refused" && (
          <View>
            <Btn title={t("loc_denied_btn")} variant="primary" onPress={follow} c={c} />
          </View>
        )}
      </Card>
    </View>
  );
}

/**
 * With `box-none` the row and the note take no touches themselves, so those between the cards
 * reach the picture below. The panel is held at both sides but at most 480 wide, and the automatic
 * margins centre it on a wide screen.
 */
const styles = StyleSheet.create({
  page: { flex: 1, overflow: "hidden" },
  top: {
    position: "absolute",
    left: SP.s3,
    right: SP.s3,
    flexDirection: "row",
    alignItems: "flex-start",
    gap: SP.s2,
    pointerEvents: "box-none",
  },
  floating: { boxShadow: "0 1px 6px rgba(0,0,0,0.12)" },
  buttons: { padding: 0, gap: 0 },
  zoom: { width: TAP, height: TAP, alignItems: "center", justifyContent: "center" },
  note: { flex: 1, alignItems: "center", pointerEvents: "box-none" },
  noteCard: { paddingVertical: SP.s2, alignItems: "center", borderRadius: R.lg },
  panel: {
    position: "absolute",
    left: SP.s3,
    right: SP.s3,
    maxWidth: 480,
    marginHorizontal: "auto",
    gap: SP.s3,
    borderRadius: R.lg,
    boxShadow: "0 2px 16px rgba(0,0,0,0.16)",
  },
});
