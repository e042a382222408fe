// The foot of the map before a trip: the big knob, the way to a chosen destination, and what the account has driven.
import { useState } from "react";
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import * as me from "../../account/me";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { clearDest } from "../../nav/route/destination";
import { getState, routeState } from "../../nav/routeState";
import { sharePlace } from "../../sharing/share";
import { IconBtn, Txt, usePress } from "../../ui/kit";
import { edgeOf, FS, R, SP, usePalette } from "../../ui/theme";
import * as drive from "../root/drive";
import { statsLineOf } from "../root/eta";
import { TRIP_KNOB_OVER, TRIP_KNOB_SIZE, TripButton } from "./TripButton";
import { WayLeft } from "./WayLeft";

/**
 * The text tells the drive module where the start came from. The knob expects nothing back, so the
 * result is dropped.
 */
const start = (): void => void drive.startDrive("center_btn");
const stop = (): void => void drive.stopDrive("center_btn");

/**
 * The knob lies in a layer of its own across the row, centred whatever else is there. With a
 * destination the row becomes a card, with the way on the knob's left and the buttons on its
 * right.
 */
export function StartArea() {
  const hasDest = useSource(routeState, ({ dest }) => dest !== null);
  const c = usePalette();
  // Stays 0 until the first layout. The destination's parts wait for it, as the room beside the
  // knob cannot be worked out before.
  const [width, setWidth] = useState(0);
  const measure = ({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width);
  // Half of what the knob leaves free, less one step for the card's padding and one as a gap to
  // the knob. A row of 360 gives 122 less the two steps; one of 100 would give a negative width,
  // which becomes 0.
  const besideKnob = Math.max(0, (width - TRIP_KNOB_SIZE) / 2 - 2 * SP.s2);
  return (
    <View style={styles.area}>
      <View
        onLayout={measure}
        style={[styles.row, hasDest && [styles.card, { backgroundColor: c.card, borderColor: edgeOf(c) }]]}
      >
        {hasDest && width > 0 && (
          <>
            <View style={{ width: besideKnob }}>
              <WayLeft saysArrival />
            </View>
            <ForDestination />
          </>
        )}
        <View style={styles.knob}>
          <TripButton running={false} km={0} onStart={start} onStop={stop} testID="trip-toggle" />
        </View>
      </View>
      <Stats />
    </View>
  );
}

/**
 * Reads the destination at the moment of the press, not from the last render. If it has been
 * cleared by then, nothing is shared. A missing name is passed on as null.
 */
async function share(): Promise<null> {
  const { dest } = getState();
  if (dest) await sharePlace({ lat: dest.lat, lon: dest.lon, name: dest.name ?? null }, "dest");
  return null;
}

function ForDestination() {
  const c = usePalette();
  // Only sharing waits for itself: its button is disabled while one is under way, and the one that
  // clears the destination stays usable.
  const { isBusy, run } = usePress();
  const look = { backgroundColor: c.card2 };
  return (
    <View style={styles.buttons}>
      <IconBtn
        icon="share"
        label={t("share_btn")}
        size={20}
        disabled={isBusy}
        onPress={() => void run(share)}
        testID="map-dest-share"
        style={look}
      />
      <IconBtn
        icon="x"
        label={t("dest_reset")}
        size={20}
        onPress={() => void clearDest()}
        testID="map-dest-clear"
        style={look}
      />
    </View>
  );
}

/**
 * Without a text there is no empty box either. The box has a background of its own because the map
 * lies behind it.
 */
function Stats() {
  const c = usePalette();
  const text = useSource(me, statsLineOf);
  if (!text) return null;
  return (
    <View style={[styles.stats, { backgroundColor: c.card }]}>
      <Txt size={FS.cap} dim center testID="stats-line">
        {text}
      </Txt>
    </View>
  );
}

/**
 * The row's top margin keeps free the height by which the knob reaches above it, so the knob does
 * not cover what stands higher in the column. The stats' negative bottom margin moves them down
 * into the column's bottom padding.
 */
const styles = StyleSheet.create({
  area: { pointerEvents: "box-none" },
  row: {
    minHeight: TRIP_KNOB_SIZE,
    marginTop: TRIP_KNOB_OVER,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    pointerEvents: "box-none",
  },
  card: { paddingHorizontal: SP.s2, borderWidth: 1, borderRadius: R.lg },
  knob: {
    position: "absolute",
    left: 0,
    right: 0,
    bottom: 0,
    alignItems: "center",
    pointerEvents: "box-none",
  },
  buttons: { flexDirection: "row", gap: 6 },
  stats: {
    alignSelf: "center",
    maxWidth: "100%",
    marginTop: SP.s1,
    marginBottom: -SP.s3,
    paddingVertical: 2,
    paddingHorizontal: SP.s2,
    borderRadius: R.sm,
  },
});
