// What the map shows at once, as the last start left it.

import { readLastPlace } from "../../core/here/here";
import { initLang } from "../../core/language";
import { initialView } from "../../map/camera/mapCamera";
import { lastInset } from "../../map/lastInset";
import * as shown from "../../map/style/shownStyle";
import type { FirstSight } from "../../platform/MapView.types";
import { startOption } from "../../platform/startOption";
import { isDue } from "./welcome";

async function look(): Promise<FirstSight | null> {
  if (startOption("page")) return null;
  const [isLater, known] = await Promise.all([isDue(), readLastPlace(), initLang(), lastInset.read()]);
  if (isLater || !known) return null;
  await shown.load();
  const style = shown.shownStyle.read();
  if (!style.ground) return null;
  return {
    ground: style.ground,
    initialView: { ...initialView(), pitch: shown.pitchNow(style) },
    contentInset: lastInset.peek(),
  };
}

let seen: ReturnType<typeof look> | undefined;

/** Null when something else comes first, and for somebody new, whose map waits for the first position. */
export function firstSight(): Promise<FirstSight | null> {
  seen ??= look();
  return seen;
}
