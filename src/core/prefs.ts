// The user's standing choices. Each getter makes something valid of whatever is stored: nothing, an
// old value or a damaged one. Presets save and restore several of these keys as they are.
import * as v from "valibot";
import { as, entriesOf, flag, parsed, recordOf, text } from "./checked";
import { KEYS } from "./config";
import { createLine } from "./line";
import { caught, record } from "./navlog/record";
import {
  CUSTOM_SEED,
  type CustomPalette,
  customKey,
  DEFAULT_SURFACE,
  DEFAULT_THEME,
  parseCustom,
  type Surface,
} from "./paletteKeys";
import { get, set } from "./storage";

/** The stored text when it is one of those allowed, else the fallback. */
async function choice<T extends string>(key: string, allowed: readonly T[], fallback: T): Promise<T> {
  const stored = await get(key);
  return allowed.find((one) => one === stored) ?? fallback;
}

const inTurn = createLine();

export type GuideMode = "guide" | "companion";
export const getMode = () => choice<GuideMode>(KEYS.mode, ["companion"], "guide");
export const setMode = (mode: GuideMode) => set(KEYS.mode, mode);

/** The steps of an area announcement in their default order. */
export const WF_KEYS = ["place", "district", "province", "objects"] as const;
export interface WorkflowItem {
  k: (typeof WF_KEYS)[number];
  on: boolean;
}
const StoredStep = v.object({ k: v.picklist(WF_KEYS), on: v.optional(v.unknown()) });

/** Each step once, in the given order; steps that are missing come last, switched on. */
export function sanitizeWorkflow(list: unknown): WorkflowItem[] {
  const steps = new Map<WorkflowItem["k"], boolean>();
  for (const { k, on } of as(entriesOf(StoredStep))(list) ?? []) {
    if (!steps.has(k)) steps.set(k, on !== false);
  }
  for (const k of WF_KEYS) if (!steps.has(k)) steps.set(k, true);
  return [...steps].map(([k, on]) => ({ k, on }));
}

export const getWorkflow = async () => sanitizeWorkflow(parsed(v.unknown(), await get(KEYS.workflow)));
export const setWorkflow = (list: readonly WorkflowItem[]) => set(KEYS.workflow, JSON.stringify(list));

/** Whether points of a category are spoken of, listed nearby and drawn on the map. */
export interface CategoryPref {
  v?: boolean;
  n?: boolean;
  m?: boolean;
}
export type CategoryPrefs = Readonly<Record<string, CategoryPref>>;
const StoredCategoryPref = v.object({ v: flag, n: flag, m: flag });

export const getCatPrefs = async (): Promise<CategoryPrefs> =>
  parsed(recordOf(StoredCategoryPref), await get(KEYS.cats)) ?? {};
export const setCatPrefs = (prefs: CategoryPrefs) => set(KEYS.cats, JSON.stringify(prefs));

/** Warn of speed cameras when driving too fast, always or never. */
export type CamMode = "over" | "all" | "off";
export const getCamMode = () => choice<CamMode>(KEYS.camMode, ["off", "all"], "over");
export const setCamMode = (mode: CamMode) => set(KEYS.camMode, mode);

export type SpdWarn = "on" | "off";
export const getSpdWarn = () => choice<SpdWarn>(KEYS.spdWarn, ["off"], "on");
export const setSpdWarn = (value: SpdWarn) => set(KEYS.spdWarn, value);

export interface VoicePref {
  /** The speech engine: "phone" is the phone's own, others are the server's. */
  e: string;
  g: "m" | "f";
}
export async function getVoice(): Promise<VoicePref> {
  const stored = parsed(v.object({ e: text, g: text }), await get(KEYS.voice), caught("prefs.getVoice"));
  return { e: stored?.e || "phone", g: stored?.g === "f" ? "f" : "m" };
}
export const setVoice = (pref: VoicePref) => set(KEYS.voice, JSON.stringify(pref));

const VEHICLES = ["car", "moto", "walk", "bike"] as const;
export type Vehicle = (typeof VEHICLES)[number];
const PICKS_KEPT = 5;
const PICKS_TO_DECIDE = 3;

export const getVehicle = () => choice<Vehicle>(KEYS.vehicle, VEHICLES, "car");
export const setVehicle = (code: Vehicle) => set(KEYS.vehicle, code);

const vehiclePicks = async () => parsed(entriesOf(v.picklist(VEHICLES)), await get(KEYS.vehiclePicks)) ?? [];

/** The most frequent pick; among equally frequent ones the latest. */
function mostPicked<T extends Vehicle>(picks: readonly T[]): T | undefined {
  const countOf = (code: T): number => picks.filter((pick) => pick === code).length;
  const newest = picks.at(-1);
  return newest && picks.reduceRight((best, code) => (countOf(code) > countOf(best) ? code : best), newest);
}

/** A pick on the route screen. Once there are enough of them they decide what the user drives. */
export const pickVehicleOnRoute = (code: Vehicle) =>
  inTurn(async () => {
    const picks = [...(await vehiclePicks()), code].slice(-PICKS_KEPT);
    await set(KEYS.vehiclePicks, JSON.stringify(picks));
    if (picks.length >= PICKS_TO_DECIDE) await setVehicle(mostPicked(picks) ?? code);
    record("vehicle_pick", { mode: code, source: "route_screen" });
  });

/** A pick in the settings counts at once, and what was picked before no longer does. */
export const pickVehicleInSettings = (code: Vehicle) =>
  inTurn(async () => {
    await setVehicle(code);
    await set(KEYS.vehiclePicks, "[]");
    record("vehicle_pick", { mode: code, source: "settings" });
  });

/** What the user most likely drives who is on the road although the vehicle says walking. */
export async function mainDrivingVehicle(): Promise<"car" | "moto"> {
  const picks = (await vehiclePicks()).filter((code) => code === "car" || code === "moto");
  return mostPicked(picks) ?? ((await getVehicle()) === "moto" ? "moto" : "car");
}

export type ThemeChoice = "light" | "dark" | "auto";
export const getTheme = () => choice<ThemeChoice>(KEYS.theme, ["light", "dark"], "auto");
export const setTheme = (theme: ThemeChoice) => set(KEYS.theme, theme);

export const getPalette = async () => (await get(KEYS.palette)) || DEFAULT_THEME;
export const setPalette = (key: string) => set(KEYS.palette, key);

export const getSurface = () => choice<Surface>(KEYS.surface, ["classic"], DEFAULT_SURFACE);
export const setSurfacePref = (surface: Surface) => set(KEYS.surface, surface);

export const getCustom = async (): Promise<CustomPalette> =>
  parseCustom(await get(KEYS.paletteCustom)) ?? CUSTOM_SEED;
export const setCustom = (palette: CustomPalette) => set(KEYS.paletteCustom, customKey(palette));

/** The account's plan. The server is told of it; nothing in the app depends on it. */
export type Tier = "pro" | "free";
export const getTier = () => choice<Tier>(KEYS.tier, ["pro"], "free");
export const setTier = (tier: Tier) => set(KEYS.tier, tier);

/** Any switch under its own key; `def` counts until one is stored. */
export async function getFlag(key: string, def = false): Promise<boolean> {
  const stored = await get(key);
  return stored === null ? def : stored === "1";
}
export const setFlag = (key: string, on: boolean) => set(key, on ? "1" : "0");

/** Whether people are no longer suggested. */
export const sugOff = () => getFlag(KEYS.sugOff);
export const setSugOff = (off: boolean) => setFlag(KEYS.sugOff, off);

const HIDDEN_KEPT = 200;
const PersonIds = entriesOf(v.pipe(v.string(), v.nonEmpty()));

/** People whom the user does not want suggested. */
export const sugHidden = async () => parsed(PersonIds, await get(KEYS.sugHidden)) ?? [];
export const hideSugPerson = (id: string) =>
  inTurn(async () => {
    const hidden = await sugHidden();
    if (!hidden.includes(id)) {
      await set(KEYS.sugHidden, JSON.stringify([...hidden, id].slice(-HIDDEN_KEPT)));
    }
  });
export const clearSugHidden = () => inTurn(() => set(KEYS.sugHidden, "[]"));
