// The one way in which the app keeps small values on the device: the phone's key-value store with
// a memory of what this script context read and wrote, so that many readers get their answer at once.
import { KEYS, NAME_KEYS } from "./config";
import { storeOf } from "./secrets";

/** What the other script context may change meanwhile: `get` always asks the phone for these. */
const NO_CACHE: ReadonlySet<string> = new Set([
  "qv_trip_id",
  "qv_trip_km",
  "qv_trip_start",
  "qv_vehicle",
  "qv_last_fix",
  "qv_last_known_coord",
  "qv_km_synced",
  "qv_trip_mock",
  "qv_fix_gap",
  "qv_rp_buf",
  "qv_rp_seq",
  "qv_rp_last",
  "qv_rp_at",
  "qv_route_plan",
  "qv_route_rev",
  "qv_route_prog",
  "qv_task_at",
  "qv_task_n",
  "qv_fix_at",
  "qv_trace",
  "qv_journal",
  "qv_spd_warn",
  "qv_push_preview",
  "qv_demo_seen",
  "qv_cpn_mine",
  "qv_idle_since",
  "qv_eta_base",
  "qv_gps_q",
  "qv_said_stories",
  "qv_netusage_left",
]);

const WARM_KEYS = [
  KEYS.lang,
  KEYS.ticket,
  KEYS.ticketKind,
  KEYS.tripId,
  KEYS.tripKm,
  KEYS.tripStart,
  "qv_last_known_coord",
  KEYS.saidStories,
  KEYS.subAccount,
  KEYS.creatorMode,
  KEYS.owner,
  ...NAME_KEYS,
];

/** Null for a key that was read and found absent. */
const memory = new Map<string, string | null>();
/** How often this context wrote or removed a key: a read that such a change overtook is stale. */
const changes = new Map<string, number>();
const noteChange = (key: string): unknown => changes.set(key, (changes.get(key) ?? 0) + 1);

type Reading = { failed: false; value: string | null } | { failed: true };

async function read(key: string): Promise<Reading> {
  try {
    return { failed: false, value: await storeOf(key).getItem(key) };
  } catch {
    return { failed: true };
  }
}

/** The stored text, or null when there is none or it cannot be read. */
export async function get(key: string): Promise<string | null> {
  const known = memory.get(key);
  if (known !== undefined && !NO_CACHE.has(key)) return known;
  const before = changes.get(key);
  const reading = await read(key);
  if (changes.get(key) !== before) return peek(key);
  // Not remembered: the next reader may be luckier, and a user would be signed out for the whole run.
  if (reading.failed) return null;
  memory.set(key, reading.value);
  return reading.value;
}

/** What this context last read or wrote, at once; null when that is nothing. */
export function peek(key: string): string | null {
  return memory.get(key) ?? null;
}

export async function set(key: string, value: string): Promise<void> {
  noteChange(key);
  memory.set(key, value);
  try {
    await storeOf(key).setItem(key, value);
  } catch {
    // The value lives on in this context's memory.
  }
}

export async function remove(key: string): Promise<void> {
  noteChange(key);
  memory.delete(key);
  try {
    await storeOf(key).removeItem(key);
  } catch {
    // Nothing else can be done about it here.
  }
}

function newDeviceId(): string {
  const randomPart = (): string => Math.random().toString(36).slice(2);
  return (Date.now().toString(36) + randomPart() + randomPart()).replace(/[^a-z0-9]/g, "").slice(0, 32);
}

/**
 * The id by which the server knows this installation. A guest is known by nothing else, so a new
 * one is stored only when there surely was none; after a failed read it serves for this run.
 */
export async function deviceId(): Promise<string> {
  const known = memory.get(KEYS.deviceId);
  if (known) return known;
  const reading = await read(KEYS.deviceId);
  // Another caller may have made one while this one waited.
  const meanwhile = memory.get(KEYS.deviceId);
  if (meanwhile) return meanwhile;
  if (!reading.failed && reading.value) {
    memory.set(KEYS.deviceId, reading.value);
    return reading.value;
  }
  const fresh = newDeviceId();
  if (reading.failed) memory.set(KEYS.deviceId, fresh);
  else await set(KEYS.deviceId, fresh);
  return fresh;
}

/** Reads what must be known at once later: who the user is, the language, the running trip. */
export async function warmUp(): Promise<void> {
  await Promise.all([deviceId(), ...WARM_KEYS.map(get)]);
}
