// What the settings show of the app itself, what its users say of it, and what the server offers them.
import * as v from "valibot";
import { ask, type Reply } from "../core/asking/server";
import { entriesOf, flag, idText, listOf, number, oneOf, outcome, text } from "../core/checked";
import { errorTexts } from "../i18n/errorTexts";

const UsageReport = v.object({
  say_g: number,
  say_g_cap: number,
  say_u: number,
  say_u_cap: number,
  tts_gemini: number,
  tts_gemini_cap: number,
  tts_yandex: number,
  gemini_dead: flag,
  route_g: number,
  route_g_cap: number,
  route_u: number,
  route_u_cap: number,
  mbx_m: number,
  mbx_cap: number,
  month: text,
  reset: text,
});
export type UsageReport = v.InferOutput<typeof UsageReport>;

/** `u`: the device id. */
export const usage = (u: string) => ask(UsageReport, { path: "/usage", query: { u } });

const ReleaseNote = v.union([v.string(), v.object({ v: text, d: text, text })]);

const ReleaseNotes = v.object({ log: listOf(ReleaseNote) });

export const version = () => ask(ReleaseNotes, { path: "/version" });

/** Why what somebody wrote did not get through. */
export const feedbackError = errorTexts({ net: "feedback_net_err" }, "feedback_failed");

export const feedback = (liked: readonly string[], message: string) =>
  ask(outcome({}), { path: "/feedback", fields: { liked, text: message }, identified: false });

export const Stories = v.object({
  items: listOf(v.object({ id: idText, h: text, t: text, icon: text, img: text, ms: number })),
  splashMs: number,
});
export type Stories = v.InferOutput<typeof Stories>;

/** The story cards of day `d`; `first`: for somebody who sees the app for the first time. */
export async function stories(lang: string, first: boolean, d: string): Promise<Reply<Stories>> {
  const query = { lang, first: first ? 1 : 0, d };
  const own = await ask(Stories, { path: "/svc/stories", fields: { lang, first, d } });
  return own.items ? own : ask(Stories, { path: "/stories", query });
}

const keys = v.fallback(entriesOf(v.string()), []);
const BuiltinPreset = v.object({
  id: idText,
  name: v.pipe(v.string(), v.trim(), v.nonEmpty()),
  hint: text,
  emoji: text,
  /** The categories that the voice tells of by itself, those listed nearby, and those on the map. */
  voice: keys,
  near: keys,
  map: keys,
  mode: oneOf("guide", "companion"),
  cam: oneOf("off", "over", "all"),
  vehicle: oneOf("car", "moto", "walk", "bike"),
  mapStyle: text,
});
/** A ready-made set of settings. */
export type BuiltinPreset = v.InferOutput<typeof BuiltinPreset>;

export const builtinPresets = (lang: string) =>
  ask(v.object({ items: entriesOf(BuiltinPreset) }), { path: "/presets", query: { lang } });
