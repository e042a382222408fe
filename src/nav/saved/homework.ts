// Home, work and the last destinations, which live on this phone alone, and the mode in which the next place that
// the user picks becomes home or work.
import * as v from "valibot";
import { text, textOrEmpty } from "../../core/checked";
import { KEYS } from "../../core/config";
import { type LatLon, metresBetween } from "../../core/here/position";
import { hasRoom } from "../../core/kept/room";
import { stored } from "../../core/kept/stored";
import { caught } from "../../core/navlog/record";
import { createListeners } from "../../core/state/listeners";
import { createState, type Source } from "../../core/state/state";
import { t } from "../../i18n/engine";
import type { Said } from "../../ui/kit";

export interface SavedPlace extends LatLon {
  name?: string | null;
  /** Of a known point. */
  pid?: string | null;
}
export interface Recent extends LatLon {
  name: string;
}
export interface HomeWork {
  readonly home: SavedPlace | null;
  readonly work: SavedPlace | null;
  /** Newest first. */
  readonly recents: readonly Recent[];
}

const MAX_RECENTS = 8;
/** Nearer together than this two points are one place. */
const SAME_PLACE_M = 50;

const EMPTY: HomeWork = { home: null, work: null, recents: [] };
const Position = { lat: v.number(), lon: v.number() };
const Saved = v.fallback(v.nullable(v.looseObject({ ...Position, name: text, pid: text })), null);
const StoredHomeWork = v.object({
  home: Saved,
  work: Saved,
  recents: v.fallback(v.array(v.object({ ...Position, name: textOrEmpty })), []),
});

const onError = caught("homework.load");
const places = stored<HomeWork>(KEYS.homework, StoredHomeWork, EMPTY, onError);
const state = createState(EMPTY, onError);
export const getState = state.read;

let loading: Promise<void> | undefined;

/** Reads the places once; whoever listens or changes them needs not ask for it. */
export function load(): Promise<void> {
  loading ??= places.read().then(state.set);
  return loading;
}

/** Calls the listener at once, too; gives the function that ends it. */
export function onChange(listener: (places: HomeWork) => void): () => void {
  const off = state.onChange(listener);
  listener(getState());
  void load();
  return off;
}

/** For screens: `useSource(homework, ({ home }) => home)`. */
export const homework: Source<HomeWork> = { read: getState, onChange };

async function change(how: (before: HomeWork) => HomeWork): Promise<void> {
  await load();
  state.set(await places.change(how));
}

export type HomeOrWork = "home" | "work";

/** A place becomes home or work, and whoever was choosing one has chosen. Gives what there is to say. */
export async function keepAs(kind: HomeOrWork, place: SavedPlace): Promise<Said> {
  cancelPick();
  // The next start would know nothing of it.
  if (!(await hasRoom())) return { text: t("phone_full"), tone: "danger" };
  await change((before) => ({ ...before, [kind]: place }));
  return { text: t(`hw_${kind}_saved`), tone: "good" };
}
export const clear = (kind: HomeOrWork): Promise<void> =>
  change((before) => (before[kind] ? { ...before, [kind]: null } : before));
export const clearHomes = (): Promise<void> => change((before) => ({ ...before, home: null, work: null }));
export const clearRecents = (): Promise<void> =>
  change((before) => (before.recents.length ? { ...before, recents: [] } : before));

/** A destination takes the place of an earlier one at the same spot or of the same name. */
export function addRecent({ lat, lon, name }: SavedPlace): Promise<void> {
  const entry = { lat, lon, name: name ?? "" };
  const isOther = (one: Recent): boolean =>
    one.name !== entry.name && metresBetween(one, entry) > SAME_PLACE_M;
  return change((before) => ({
    ...before,
    recents: [entry, ...before.recents.filter(isOther)].slice(0, MAX_RECENTS),
  }));
}

/** Whether a saved place is a given point: by its id when it has one, else by where it lies. */
export function sameAs(
  place: SavedPlace | null,
  pid: string | null | undefined,
  lat?: number | null,
  lon?: number | null,
): boolean {
  if (!place) return false;
  if (pid || place.pid) return place.pid === pid;
  return Boolean(lat && lon && metresBetween(place, { lat, lon }) < SAME_PLACE_M);
}

export const homeLabel = (home: SavedPlace | null): string => t(home ? "hw_home" : "hw_set_home");
export const workLabel = (work: SavedPlace | null): string => t(work ? "hw_work" : "hw_set_work");

export type PickMode = HomeOrWork | null;
let picking: PickMode = null;
const pickListeners = createListeners<PickMode>(caught("homework.pick"));

export const getPickMode = (): PickMode => picking;
/** Calls the listener at once, too; gives the function that ends it. */
export function onPickChange(listener: (mode: PickMode) => void): () => void {
  const off = pickListeners.add(listener);
  listener(picking);
  return off;
}

/** For screens. */
export const pickMode: Source<PickMode> = { read: getPickMode, onChange: onPickChange };

/** The next place that the user picks becomes home or work. Tells again when it is so already. */
export function startPick(mode: HomeOrWork): void {
  picking = mode;
  pickListeners.tell(mode);
}

export function cancelPick(): void {
  if (!picking) return;
  picking = null;
  pickListeners.tell(null);
}
