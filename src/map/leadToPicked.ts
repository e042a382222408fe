import { mark } from "../core/featureMarks";
import { t } from "../i18n/engine";
import { setDest } from "../nav/route/destination";
import { resetChips } from "./chips/chipSearch";
import { startFor } from "./positionNow";
import { closePointPanel, tappedPoint } from "./tappedPoint";

/** Makes the tapped point the destination. */
export async function leadToPicked(): Promise<void> {
  const picked = tappedPoint.read();
  if (!picked) return;
  closePointPanel();
  resetChips();
  const from = await startFor("MapScreen.leadToPicked.pos");
  mark("goal_tap");
  const { lat, lon, name, poiId } = picked;
  await setDest({ lat, lon, name: name || t("dest_map_point"), poiId }, from, "map_pick");
}
