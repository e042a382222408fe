/*
 * Hands the point that was tapped to `leadTo`, after closing its panel and resetting the chips.
 */
import { mark } from "../core/featureMarks";
import { t } from "../i18n/engine";
import { resetChips } from "./chips/chipSearch";
import { leadTo } from "./leadTo";
import { closePointPanel, tappedPoint } from "./tappedPoint";

/** Makes the tapped point the destination. */
export async function leadToPicked(): Promise<void> {
  // Read before the panel closes, so the place does not depend on what closing does to the state.
  const picked = tappedPoint.read();
  if (!picked) return;
  closePointPanel();
  resetChips();
  mark("goal_tap");
  const { lat, lon, name, poiId } = picked;
  // An empty name is replaced as well as a missing one.
  const place = { lat, lon, name: name || t("dest_map_point"), poiId };
  await leadTo(place, "map_pick", "MapScreen.leadToPicked.pos");
}
