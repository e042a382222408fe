// Makes a shown place the user's home or work, or takes that back. Each gives what there is to say.
import { t } from "../../i18n/engine";
import * as homework from "../../nav/saved/homework";
import type { Said } from "../../ui/kit";
import type { ShownPlace } from "../data/shownPlace";

/** What home and work keep of a place. */
export type KeptPlace = Pick<ShownPlace, "lat" | "lon" | "name" | "pid">;

export const keepAs = (kind: homework.HomeOrWork, { lat, lon, name, pid }: KeptPlace): Promise<Said> =>
  homework.keepAs(kind, { lat, lon, name: name ?? t("dest_map_point"), pid });

export async function forget(kind: homework.HomeOrWork): Promise<Said> {
  await homework.clear(kind);
  return { text: t(`hw_${kind}_removed`), tone: "good" };
}
