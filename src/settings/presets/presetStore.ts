// Named sets of the settings that shape what a drive sounds and looks like. A set holds the stored texts as
// they are; switching one on writes them back. What was in force before is kept first, so that the user can
// always go back.
import * as v from "valibot";
import { failed, type Refusal } from "../../core/asking/server";
import { recordOf } from "../../core/checked";
import { KEYS } from "../../core/config";
import { change, get, getKnown, peek, set } from "../../core/kept/storage";
import { sourceOf, stored } from "../../core/kept/stored";
import { isExtra, uiLang } from "../../core/language";
import { createLine } from "../../core/line";
import { caught } from "../../core/navlog/record";
import { derive } from "../../core/state/derive";
import type { Source } from "../../core/state/state";
import * as categories from "../../drive/categories";
import { getVehicle, setVehicle } from "../../drive/vehicle";
import { forgetPhoneVoice } from "../../drive/voice/voiceQueue";
import { getMode, setMode } from "../../guide/guideMode";
import { setOptedIn } from "../../guide/narrator";
import { ownText, t } from "../../i18n/engine";
import * as mapStyles from "../../map/style/mapStyles";
import { getCamMode, setCamMode } from "../../nav/warningChoices";
import { type BuiltinPreset, builtinPresets } from "../api";

const PRESET_KEYS = [
  KEYS.mode,
  KEYS.workflow,
  KEYS.cats,
  KEYS.camMode,
  KEYS.spdWarn,
  KEYS.voice,
  KEYS.vehicle,
  KEYS.mapStyle,
  KEYS.mapScheme,
  KEYS.mapFollow,
  KEYS.traffic,
  KEYS.latin,
  KEYS.pitch3d,
  KEYS.autozoom,
  KEYS.routePref,
] as const;

/** What was in force while no set was active. */
const PREV_ID = "prev";

/** What is stored under each key; one without a value stays as it is when the set is switched on. */
type PresetSnapshot = Readonly<Record<string, string>>;

export interface Preset {
  id: string;
  name: string;
  /** When the settings were taken into it. */
  at: number;
  v: PresetSnapshot;
}

/** Older versions stored day and night maps as styles of their own. */
function upgraded(snapshot: PresetSnapshot): PresetSnapshot {
  const legacy = mapStyles.legacyStyle(snapshot[KEYS.mapStyle]);
  if (!legacy) return snapshot;
  return { [KEYS.mapScheme]: legacy.scheme, ...snapshot, [KEYS.mapStyle]: legacy.type };
}

const StoredPreset = v.object({
  id: v.string(),
  name: v.pipe(v.string(), v.nonEmpty()),
  at: v.fallback(v.number(), 0),
  v: v.pipe(v.fallback(recordOf(v.string()), {}), v.transform(upgraded)),
});
const presets = stored<Readonly<Record<string, Preset>>>(
  KEYS.presets,
  recordOf(StoredPreset),
  {},
  caught("presets.readMap"),
);
const activeId = sourceOf(KEYS.presetActive, () => peek(KEYS.presetActive) ?? "");

/** All sets, by name. */
export const presetList: Source<readonly Preset[]> = derive([presets.source], (all) =>
  Object.values(all).sort((a, b) => a.name.localeCompare(b.name)),
);
/** The set in force; both texts are empty when there is none. */
export const activePreset: Source<{ id: string; name: string }> = derive(
  [presets.source, activeId],
  (all, id) => ({ id, name: all[id]?.name ?? "" }),
);

/** Each of the following waits for the one before: all of them read many records and write many. */
const inTurn = createLine();

async function snapshot(): Promise<PresetSnapshot> {
  const texts = await Promise.all(PRESET_KEYS.map(async (key) => [key, await getKnown(key)] as const));
  return Object.fromEntries(texts.flatMap(([key, text]) => (text === null ? [] : [[key, text]])));
}

/** Keeps the settings in force, in the active set or else in `PREV_ID`, before those of `next` replace them. */
async function stash(next?: string): Promise<void> {
  const active = await get(KEYS.presetActive);
  const now = { at: Date.now(), v: await snapshot() };
  const prevName = t("preset_prev_name");
  await presets.change((all) => {
    const own = active ? all[active] : undefined;
    if (!own && next === PREV_ID) return all;
    const kept = own ?? { id: PREV_ID, name: all[PREV_ID]?.name ?? prevName };
    return { ...all, [kept.id]: { ...kept, ...now } };
  });
}

/** For who is about to change much at once. */
export const stashCurrent = (): Promise<void> => inTurn(() => stash());

async function save(id: string, name: string): Promise<void> {
  const preset: Preset = { id, name, at: Date.now(), v: await snapshot() };
  await presets.change((all) => ({ ...all, [id]: preset }));
}

/** A new set of the settings in force. It does not become the active one. */
export const savePreset = (name: string): Promise<void> =>
  inTurn(() => save(`p${Date.now().toString(36)}`, name));

/** Who keeps a copy of a setting and does not listen takes the new one. */
async function takeEffect(): Promise<void> {
  forgetPhoneVoice();
  setOptedIn((await getMode()) === "companion");
}

/** Gives false when there is no such set. */
export const applyPreset = (id: string): Promise<boolean> =>
  inTurn(async () => {
    const preset = (await presets.read())[id];
    if (!preset) return false;
    if (id !== (await get(KEYS.presetActive))) await stash(id);
    const texts = PRESET_KEYS.map((key) => [key, preset.v[key]] as const);
    await Promise.all([
      ...texts.map(([key, text]) => text !== undefined && set(key, text)),
      set(KEYS.presetActive, id),
    ]);
    await takeEffect();
    return true;
  });

export async function renamePreset(id: string, name: string): Promise<void> {
  await presets.change((all) => {
    const preset = all[id];
    return preset ? { ...all, [id]: { ...preset, name } } : all;
  });
}

export const deletePreset = (id: string): Promise<void> =>
  inTurn(async () => {
    await presets.change(({ [id]: _gone, ...others }) => others);
    if ((await get(KEYS.presetActive)) === id) await set(KEYS.presetActive, "");
  });

// Ready-made sets

/** The set that a ready-made one becomes once it was switched on. */
export const idOfBuiltin = ({ id }: BuiltinPreset): string => `b_${id}`;

export async function fetchBuiltin(lang: string): Promise<readonly BuiltinPreset[] | Refusal> {
  const reply = await builtinPresets(lang);
  if (failed(reply)) return reply;
  const { items } = reply;
  const ui = uiLang();
  if (!isExtra(ui)) return items;
  return items.map((preset) => ({
    ...preset,
    name: ownText(ui, `srv_preset_name_${preset.id}`) ?? preset.name,
    hint: preset.hint && (ownText(ui, `srv_preset_hint_${preset.id}`) ?? preset.hint),
  }));
}

async function switchCategories({ voice, near, map }: BuiltinPreset): Promise<void> {
  const listed = await categories.load();
  if (listed.length === 0) return;
  const switches = listed.map(({ key }) => [
    key,
    { v: voice.includes(key), n: near.includes(key), m: map.includes(key) },
  ]);
  await categories.save(Object.fromEntries(switches));
}

/**
 * Writes down the defaults that a ready-made set is about to replace, also in the sets that were saved under
 * them. A set holds only what is stored, so somebody who never chose them could not go back to them.
 */
async function keepDefaults({ mode, cam, vehicle, mapStyle }: BuiltinPreset): Promise<void> {
  const switches = await categories.prefsFor();
  const inForce: PresetSnapshot = {
    ...(Object.keys(switches).length > 0 && { [KEYS.cats]: JSON.stringify(switches) }),
    ...(mode && { [KEYS.mode]: await getMode() }),
    ...(cam && { [KEYS.camMode]: await getCamMode() }),
    ...(vehicle && { [KEYS.vehicle]: await getVehicle() }),
    ...(mapStyle && { [KEYS.mapStyle]: await mapStyles.current() }),
    ...(mapStyles.legacyStyle(mapStyle) && { [KEYS.mapScheme]: await mapStyles.currentScheme() }),
  };
  const chosen = await snapshot();
  const defaults = Object.entries(inForce).filter(([key]) => chosen[key] === undefined);
  if (defaults.length === 0) return;
  await Promise.all(defaults.map(([key, text]) => change(key, (old) => old ?? text)));
  await presets.change((all) =>
    Object.fromEntries(
      Object.entries(all).map(([id, preset]) => [
        id,
        { ...preset, v: { ...Object.fromEntries(defaults), ...preset.v } },
      ]),
    ),
  );
}

/** What it says nothing of stays as the user has it. */
export const applyBuiltin = (builtin: BuiltinPreset): Promise<void> =>
  inTurn(async () => {
    const { name, mode, cam, vehicle, mapStyle } = builtin;
    await keepDefaults(builtin);
    await stash();
    await switchCategories(builtin);
    if (mode) await setMode(mode);
    if (cam) await setCamMode(cam);
    if (vehicle) await setVehicle(vehicle);
    const legacy = mapStyles.legacyStyle(mapStyle);
    if (legacy) await mapStyles.setScheme(legacy.scheme);
    if (mapStyle) await mapStyles.setCurrent(legacy?.type ?? mapStyle);
    await save(idOfBuiltin(builtin), name);
    await set(KEYS.presetActive, idOfBuiltin(builtin));
    await takeEffect();
  });
