/*
 * Collects what the app reports about itself and its use, and keeps it in memory for each world.
 * Usage events are stored by id, so one sent twice is kept once, while everything else is appended
 * as it comes. `/dev/telemetry` reads part of it back.
 */
import type { navlogSend } from "../../src/core/navlog/upload.ts";
import type { crashSend } from "../../src/core/trouble/crashReporter.ts";
import type { feedback } from "../../src/settings/api.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { anybody } from "../people/accounts.ts";
import { inWorld } from "../world.ts";

/** Usage events by their id, crash records and feature marks as they came in. */
export const telemetryOf = inWorld(() => ({
  events: new Map<string, unknown>(),
  crashes: [] as unknown[],
  features: [] as string[],
  /** What people were shown and told, and what they wrote about the app. */
  impressions: [] as unknown[],
  feedback: [] as unknown[],
}));

/**
 * Anything but an array counts as an empty list, so a request without one stores nothing and still
 * succeeds.
 */
const listOf = (value: unknown): Record<string, unknown>[] => (Array.isArray(value) ? value : []);

export const telemetry = {
  "POST /svc/navlog": anybody(({ world, body }): ReplyOf<typeof navlogSend> => {
    const events = listOf(body["events"]);
    // A repeated id overwrites the earlier event.
    for (const event of events) telemetryOf(world).events.set(String(event["i"]), event);
    // Names each event received, also those that were stored before.
    return { ok: true, accepted: events.map((event) => String(event["i"])) };
  }),
  "POST /crash": ({ world, body }): ReplyOf<typeof crashSend> => {
    const crashes = listOf(body["crashes"]);
    telemetryOf(world).crashes.push(...crashes);
    return { ok: true, acceptedSig: crashes.map((crash) => String(crash["sig"])) };
  },
  "POST /svc/event": anybody(({ world, body: { features } }) => {
    // Each mark becomes a string, whatever type it came as.
    telemetryOf(world).features.push(...(Array.isArray(features) ? features.map(String) : []));
    return {};
  }),
  "POST /svc/journal": anybody(({ world, body }) => {
    telemetryOf(world).impressions.push(...listOf(body["rows"]));
    return {};
  }),
  "POST /feedback": ({ world, body: { liked, text } }): ReplyOf<typeof feedback> => {
    telemetryOf(world).feedback.push({ liked, text });
    return { ok: true };
  },
  /** For the pages for developers. */
  "GET /dev/telemetry": ({ world }) => {
    // Events are given only as a count. Impressions and feedback are not part of this reply.
    const { events, crashes, features } = telemetryOf(world);
    return { events: events.size, crashes, features };
  },
} satisfies Operations;
