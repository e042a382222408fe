// While home or work is being chosen: a cross-hair on the middle of the map, and the button that takes what lies
// under it.
import { StyleSheet, View } from "react-native";
import { here } from "../../core/here/here";
import type { LatLon } from "../../core/here/position";
import { caught } from "../../core/navlog/record";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { cancelPick, getPickMode, pickMode } from "../../nav/saved/homework";
import { Btn, IconBtn, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { addressAt } from "../addressAt";
import { sceneNow } from "../camera/mapScene";
import { Cross } from "../controls/Cross";
import { FloatingCard } from "../controls/FloatingCard";
import { keepAs } from "../panel/pointActions";
import { tappedPoint } from "../tappedPoint";
import { mapView } from "../theMap";

const HERE_MS = 60_000;

/**
 * Asks the map for the point at half the scene's width and half its height: for a scene of 400 by
 * 800 that is x 200, y 400. `unproject` answers with the longitude first, hence the named fields.
 */
async function underCross(): Promise<LatLon | null> {
  const { width, height } = sceneNow();
  try {
    const [lon, lat] = await mapView().unproject({ x: width / 2, y: height / 2 });
    return { lat, lon };
  } catch (error) {
    // A map that fails to answer does not end the choice: the error goes to `caught`, and the
    // position from `here` is used, which may be null.
    caught("MapScreen.confirmCenterAsHomeWork.getCenter")(error);
    return here(HERE_MS);
  }
}

async function confirmCenterAsHomeWork(): Promise<void> {
  // Kept from before the first wait, so that it can be compared with the mode that holds once the
  // address has come. Without a mode the map is not asked at all, and the function ends at the
  // check of `place`.
  const mode = getPickMode();
  const place = mode && (await underCross());
  if (!place) return;
  // Both texts come back together; the city becomes the name only when the address is empty.
  const { address, city } = await addressAt(place, "MapScreen.confirmCenterAsHomeWork.geocode");
  // The user may have chosen another way meanwhile.
  if (getPickMode() === mode) await keepAs(mode, { ...place, name: address || city });
}

export function PickCentre({ top }: { top: number }) {
  const c = usePalette();
  const mode = useSource(pickMode);
  // A point that was tapped offers itself for it.
  const hasPoint = useSource(tappedPoint, (point) => point !== null);
  // This return has to stay below the hooks, since React needs the same hooks to run in each
  // render. A tapped point hides the cross-hair but leaves the pick mode as it is.
  if (!mode || hasPoint) return null;
  return (
    <>
      <Cross />
      <FloatingCard top={top} style={[styles.banner, { borderColor: c.accent }]} testID="pick-banner">
        <View style={styles.line}>
          <Txt size={FS.sm} weight="600" style={styles.text}>
            {t(`hw_${mode}_placeholder`)}
          </Txt>
          <IconBtn icon="x" label={t("cancel")} onPress={cancelPick} testID="pick-cancel" />
        </View>
        <Btn
          variant="primary"
          block
          title={t(`hw_make_${mode}`)}
          onPress={() => void confirmCenterAsHomeWork()}
          testID="pick-centre"
        />
      </FloatingCard>
    </>
  );
}

const styles = StyleSheet.create({
  banner: { gap: 0, paddingTop: 0, borderWidth: 2 },
  line: { flexDirection: "row", alignItems: "center", marginRight: -SP.s2 },
  text: { flex: 1 },
});
