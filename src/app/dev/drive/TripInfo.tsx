/*
 * Shows speed, place, street, distance and accuracy of the trip in one row. It reads the trip at
 * each tick and does not subscribe to it, so quick positions do not make the digits flicker. Speed
 * and accuracy need a present signal; the others keep their last value when it is lost.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../../i18n/engine";
import { fmtKm } from "../../../i18n/numberTexts";
import { Txt } from "../../../ui/kit";
import { FS, FS_HUD, type Palette, SP } from "../../../ui/theme";
import { useTick } from "../diagnostics/parts";
import { trip } from "./trip";

/**
 * Compared after rounding: 30.4 m becomes 30 and stays muted, 30.6 m becomes 31 and turns to the
 * danger colour.
 */
const WEAK_M = 30;

/** Speed, place and way, as a driver reads them: on a fast drive the positions come too quickly for that. */
export function TripInfo({ c }: { c: Palette }) {
  useTick();
  const { signal, position, address, km } = trip.read();
  // The trip keeps its last position when the signal is lost. Without this check the old speed
  // would stand there as if still driven.
  const now = signal === "found" ? position : null;
  // From metres per second: 13.9 gives 50.04, shown as 50. A missing position or speed counts as
  // 0, which is drawn as a dash, just like a standing car.
  const speedKmh = Math.round((now?.speedMs ?? 0) * 3.6);
  const accuracyM = Math.round(now?.accuracyM ?? 0);
  // The nearest name wins; a place without a city falls back to the wider area.
  const where = address?.city ?? address?.subregion ?? address?.region;
  return (
    <View style={styles.row}>
      <View style={styles.speed}>
        <Txt c={c} size={FS_HUD.stripSpeed} weight="800" style={styles.number} testID="speed">
          {speedKmh > 0 ? speedKmh : "—"}
        </Txt>
        <Txt c={c} size={FS.cap} weight="600" dim>
          {t("kmh")}
        </Txt>
      </View>
      <View style={styles.place}>
        <Txt c={c} weight="700" numberOfLines={1} testID="place">
          {where?.toUpperCase()}
        </Txt>
        <Txt c={c} size={FS.sm} weight="500" dim numberOfLines={1} testID="road">
          {address?.street}
        </Txt>
      </View>
      <View>
        <Txt c={c} size={FS.lg} weight="800" color={c.accent} style={styles.right} testID="distance">
          {fmtKm(km)}
        </Txt>
        <Txt
          c={c}
          size={FS.cap}
          weight="600"
          color={accuracyM > WEAK_M ? c.danger : c.muted}
          style={styles.right}
        >
          {accuracyM > 0 ? `± ${accuracyM} ${t("unit_m")}` : ""}
        </Txt>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: SP.s4 },
  // Wide enough for three digits: what stands beside it stays in its place.
  speed: { minWidth: 72 },
  number: { lineHeight: FS_HUD.stripSpeed },
  place: { flex: 1 },
  right: { textAlign: "right" },
});
