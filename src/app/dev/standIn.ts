// What the pages for developers ask of the stand-in server itself. They go past the app's own client,
// so that neither the simulated network nor the byte counters notice.
import * as v from "valibot";
import { AnyRecord, as, listOf, number, recordOf, text } from "../../core/checked";
import { API_BASE } from "../../core/config";
import { simulatedPhone } from "../../platform/simulatedPhone";

const FAULTS = {
  answers: {},
  away: { drop: "request" },
  slow: { delayMs: 20_000 },
  "status 500": { status: 500 },
  nonsense: { text: "<html>" },
  "takes two": { acceptOnly: 2 },
};
export type Behaviour = keyof typeof FAULTS;
export const BEHAVIOURS = Object.keys(FAULTS) as Behaviour[];

const FAULTY_PATHS = ["/svc/identify", "/svc/navlog", "/svc/event", "/crash"];

/** Null without a stand-in server. */
async function ask(path: string, body?: object): Promise<unknown> {
  // biome-ignore lint/style/noRestrictedGlobals: It goes past the app's own client on purpose.
  const request = simulatedPhone?.fetch ?? fetch;
  const init = body && {
    method: "POST",
    headers: { "content-type": "application/json" },
    body: JSON.stringify(body),
  };
  try {
    return await (await request(API_BASE + path, init)).json();
  } catch {
    return null;
  }
}

export async function behave(how: Behaviour): Promise<void> {
  for (const path of FAULTY_PATHS) await ask("/dev/faults", { path, ...FAULTS[how] });
}

/** How it behaves now: it may still do what was chosen before a restart. */
export async function behaviour(): Promise<Behaviour> {
  const faults = as(recordOf(AnyRecord))(await ask("/dev/faults"));
  const now = JSON.stringify(faults?.["/svc/navlog"] ?? {});
  return BEHAVIOURS.find((name) => JSON.stringify(FAULTS[name]) === now) ?? "answers";
}

const Taken = v.object({
  events: number,
  crashes: listOf(v.object({ message: text, count: number })),
  features: listOf(v.string()),
});

export const taken = () => ask("/dev/telemetry").then(as(Taken));
