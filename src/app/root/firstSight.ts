// What the map shows at once, as the last start left it.
import { initLang } from "../../core/language";
import { readKnown } from "../../drive/knownPosition";
import { initialView } from "../../map/camera/mapCamera";
import { lastInset } from "../../map/lastInset";
import * as shown from "../../map/style/shownStyle";
import type { FirstSight } from "../../platform/MapView.types";
import { startOption } from "../../platform/startOption";
import { isDue } from "./welcome";

/** Null when something else comes first, and for somebody new, whose map waits for the first position. */
export async function firstSight(): Promise<FirstSight | null> {
  if (startOption("page") || (await isDue()) || !(await readKnown())) return null;
  await Promise.all([initLang(), lastInset.read(), shown.load()]);
  const style = shown.shownStyle.read();
  if (typeof style.ground !== "object" || !style.ground) return null;
  return {
    ground: style.ground,
    initialView: { ...initialView(), pitch: shown.pitchNow(style) },
    contentInset: lastInset.peek(),
  };
}
