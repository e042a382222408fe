// What the settings show of the app itself, and what its users say of it.
import * as v from "valibot";
import { flag, listOf, number, text } from "../core/checked";
import { ask } from "../core/server";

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

export const version = () => ask(v.object({ log: listOf(ReleaseNote) }), { path: "/version" });

export const feedback = (liked: readonly string[], message: string) =>
  ask(v.object({ ok: flag }), { path: "/feedback", fields: { liked, text: message }, identified: false });
