import { type Operations, Reply } from "../operation.ts";
import { accountOf } from "../world.ts";

const listOf = (value: unknown): Record<string, unknown>[] => (Array.isArray(value) ? value : []);

export const telemetry = {
  "POST /svc/navlog": ({ world, body }) => {
    if (!accountOf(world, body)) return new Reply(401, { error: "login_required" });
    const events = listOf(body["events"]);
    for (const event of events) world.telemetry.events.set(String(event["i"]), event);
    return { ok: true, accepted: events.map((event) => event["i"]) };
  },
  "POST /crash": ({ world, body }) => {
    const crashes = listOf(body["crashes"]);
    world.telemetry.crashes.push(...crashes);
    return { ok: true, acceptedSig: crashes.map((crash) => crash["sig"]) };
  },
  "POST /svc/event": ({ world, body }) => {
    if (!accountOf(world, body)) return new Reply(401, { error: "login_required" });
    world.telemetry.features.push(...(Array.isArray(body["features"]) ? body["features"].map(String) : []));
    return { ok: true };
  },
} satisfies Operations;
