// Makes a shown place the user's home or work, or takes that back. Each gives what there is to say.
import { t } from "../../i18n/engine";
import { cancelPick, clearHome, clearWork, setHome, setWork } from "../../nav/saved/homework";
import type { Said } from "../../ui/kit";
import type { ShownPlace } from "../data/shownPlace";

/** What home and work keep of a place. */
export type KeptPlace = Pick<ShownPlace, "lat" | "lon" | "name" | "pid">;
export type HomeOrWork = "home" | "work";

const KEEP = { home: setHome, work: setWork };
const CLEAR = { home: clearHome, work: clearWork };

/** Whoever was choosing one has chosen. */
export async function keepAs(kind: HomeOrWork, { lat, lon, name, pid }: KeptPlace): Promise<Said> {
  await KEEP[kind]({ lat, lon, name: name ?? t("dest_map_point"), pid });
  cancelPick();
  return { text: t(`hw_${kind}_saved`), tone: "good" };
}

export async function forget(kind: HomeOrWork): Promise<Said> {
  await CLEAR[kind]();
  return { text: t(`hw_${kind}_removed`), tone: "good" };
}
