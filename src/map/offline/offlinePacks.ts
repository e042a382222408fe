// Parts of the map that the phone keeps, so that it draws where there is no network: areas that the user chose,
// and the way along the current route. Off Wi-Fi only what the user has asked for there goes on, and nothing grows
// far beyond what the user was told.
import * as v from "valibot";
import { onKindChange, readKind } from "../../core/asking/netState";
import { as, textOrEmpty } from "../../core/checked";
import { API_BASE } from "../../core/config";
import { lastPlace } from "../../core/here/here";
import { caught } from "../../core/navlog/record";
import { derive } from "../../core/state/derive";
import { createListeners } from "../../core/state/listeners";
import { createState } from "../../core/state/state";
import { note } from "../../core/trouble/traceLog";
import type { Bounds } from "../../platform/MapView.types";
import { mapStore } from "../../platform/mapStore";
import type { PackListener, PackStatus } from "../../platform/mapStore.types";
import type { OfflineArea } from "../api";

const ASK_ALWAYS_BYTES = 50 * 2 ** 20;
/** Every look of the street map is made of the same tiles. */
const PACK_STYLE = `${API_BASE}/ostyle/liberty.json`;
/** Nobody prepares anything closer; a greater number is a mistake that would fill the phone. */
const CLOSEST_ZOOM = 18;

const Region = v.object({
  bounds: v.pipe(v.strictTuple([v.number(), v.number(), v.number(), v.number()]), v.readonly()),
  minZoom: v.number(),
  maxZoom: v.number(),
});
type Region = v.InferOutput<typeof Region>;

const Metadata = v.object({
  area: textOrEmpty,
  name: textOrEmpty,
  kind: v.fallback(v.picklist(["area", "route"]), "area"),
  ver: textOrEmpty,
  want: v.fallback(v.number(), 0),
  region: v.fallback(v.nullable(Region), null),
});
type Metadata = v.InferOutput<typeof Metadata>;
const metadataIn = (value: unknown): Metadata => as(Metadata)(value) ?? v.parse(Metadata, {});

export interface OfflinePack extends Omit<Metadata, "want"> {
  id: string;
  wantBytes: number;
  gotBytes: number;
  /** What all of it will take, as far as can be told by now. */
  wholeBytes: number;
  /** It stopped because it takes far more than was said, and waits for the user's word. */
  isTooLarge: boolean;
  /** 100 only when nothing is missing. */
  percent: number;
  state: PackStatus["state"] | "unknown";
  /** Something could not be loaded or kept, and nothing has come since. */
  hasFailed: boolean;
}

export const isComplete = ({ state }: OfflinePack): boolean => state === "complete";
export const isLoading = ({ state, hasFailed }: OfflinePack): boolean => state === "active" && !hasFailed;

/** Whether it reaches over all of the box, once it is complete. */
export function holds({ region }: OfflinePack, [west, south, east, north]: Bounds): boolean {
  if (!region) return false;
  const [left, foot, right, top] = region.bounds;
  return left <= west && foot <= south && right >= east && top >= north;
}

/** As they were when they were last read. */
const known = createState<readonly OfflinePack[]>([]);
/** Whether the phone holds the street map of the place where it is. */
export const isKeptHere = derive([known, lastPlace], (all, at) =>
  at ? all.some((pack) => isComplete(pack) && holds(pack, [at.lon, at.lat, at.lon, at.lat])) : false,
);

const listeners = createListeners(caught("offline.emit"));
/** Told when a pack comes, goes, stops or goes on, not of each step of its download. */
export const onChange = (listener: () => void): (() => void) => listeners.add(listener);

const failed = new Set<string>();
/** What the user has asked for off Wi-Fi in this run of the program. */
const wanted = new Set<string>();
/** What the user has agreed to since the beginning of a pack that took more than was said. */
const agreedBytes = new Map<string, number>();

/** Nobody knows to the byte what an area takes; and what nobody knows at all is loaded up to a size. */
const isFarAbove = (gotBytes: number, saidBytes: number): boolean =>
  gotBytes > 2 * (saidBytes || ASK_ALWAYS_BYTES);

/** Null where the phone cannot tell. */
const statusOf = (id: string): Promise<PackStatus | null> => mapStore.status(id).catch(() => null);

export async function packs(): Promise<readonly OfflinePack[]> {
  try {
    const all = await Promise.all(
      (await mapStore.list()).map(async ({ id, metadata }): Promise<OfflinePack> => {
        const { want, ...its } = metadataIn(metadata);
        const status = await statusOf(id);
        const { percent = 0, tileBytes: gotBytes = 0 } = status ?? {};
        const isWhole = status?.state === "complete";
        return {
          id,
          ...its,
          wantBytes: want,
          gotBytes,
          wholeBytes: isWhole || !percent ? gotBytes : Math.round((100 * gotBytes) / percent),
          isTooLarge: !isWhole && isFarAbove(gotBytes, agreedBytes.get(id) ?? want),
          percent: isWhole ? 100 : Math.min(99, Math.round(percent)),
          state: status?.state ?? "unknown",
          hasFailed: failed.has(id),
        };
      }),
    );
    known.set(all);
    return all;
  } catch (error) {
    caught("offline.packs")(error);
    return [];
  }
}

const bytesOf = (all: readonly OfflinePack[]): number => all.reduce((sum, { gotBytes }) => sum + gotBytes, 0);
/** Nothing calls it yet: the screens add up what they show. */
export const usedBytes = async (): Promise<number> => bytesOf(await packs());

type OnProgress = (percent: number, bytes: number) => void;

const TAGS = { area: "offline.download", route: "offline.route" } as const;

async function pause(id: string, kind: Metadata["kind"]): Promise<void> {
  await mapStore.pause(id).catch(caught(TAGS[kind]));
  listeners.tell();
}

/** The way that is driven has one map. */
async function removeOtherRoutes(newest: string): Promise<void> {
  for (const { id, kind } of await packs()) if (kind === "route" && id !== newest) await remove(id);
}

const listenerFor = (kind: Metadata["kind"], saidBytes: number, onProgress?: OnProgress): PackListener => ({
  onProgress(id, { percent, tileBytes, state }) {
    if (failed.delete(id) || state === "complete") listeners.tell();
    if (state === "complete" && kind === "route") void removeOtherRoutes(id);
    if (state === "active" && isFarAbove(tileBytes, agreedBytes.get(id) ?? saidBytes)) void pause(id, kind);
    onProgress?.(Math.round(percent), tileBytes);
  },
  onError(id, message) {
    caught(TAGS[kind])(new Error(message || "pack error"));
    if (failed.has(id)) return;
    failed.add(id);
    listeners.tell();
  },
});

function isPossible({ bounds: [west, south, east, north], minZoom, maxZoom }: Region): boolean {
  const isOnEarth =
    west >= -180 && west < east && east <= 180 && south >= -90 && south < north && north <= 90;
  return isOnEarth && minZoom >= 0 && minZoom <= maxZoom && maxZoom <= CLOSEST_ZOOM;
}

async function create(
  region: Region,
  about: Omit<Metadata, "region">,
  onProgress?: OnProgress,
): Promise<string | null> {
  try {
    // The phone's map would not survive some of them.
    if (!isPossible(region)) throw new Error(`impossible region ${JSON.stringify(region)}`);
    const metadata: Metadata = { ...about, region };
    const listener = listenerFor(about.kind, about.want, onProgress);
    const id = await mapStore.create({ styleUrl: PACK_STYLE, ...region, metadata }, listener);
    listeners.tell();
    return id;
  } catch (error) {
    caught(TAGS[about.kind])(error);
    return null;
  }
}

async function resume({ id, kind, wantBytes }: OfflinePack, onProgress?: OnProgress): Promise<string | null> {
  try {
    failed.delete(id);
    await mapStore.resume(id, listenerFor(kind, wantBytes, onProgress));
    listeners.tell();
    return id;
  } catch (error) {
    caught(TAGS[kind])(error);
    return null;
  }
}

/**
 * Begins an area, or goes on with what there is of it, however much that takes. Gives the pack's id, null when
 * that failed.
 */
export async function download(area: OfflineArea, onProgress?: OnProgress): Promise<string | null> {
  const { code, name = "", bounds, zmin = 0, zmax = -1, bytes = 0, ver = "" } = area;
  const begun = (await packs()).find((pack) => isOf(area, pack) && !isComplete(pack));
  const region = { bounds, minZoom: zmin, maxZoom: zmax };
  const isOnWifi = readKind() === "wifi";
  if (begun?.isTooLarge) agreedBytes.set(begun.id, begun.wholeBytes);
  const id = begun
    ? await resume(begun, onProgress)
    : await create(region, { area: code, name, kind: "area", ver, want: bytes }, onProgress);
  if (!id) return null;
  if (!isOnWifi) wanted.add(id);
  // The Wi-Fi may have gone meanwhile.
  else if (readKind() !== "wifi") await followNetwork();
  if (!begun) note(`офлайн: заведён пакет ${code} (${Math.round(bytes / 2 ** 20)} МБ)`);
  return id;
}

export const isOf = ({ code }: OfflineArea, { kind, area }: OfflinePack): boolean =>
  kind === "area" && area === code;

export const downloadRoute = (
  bounds: Bounds,
  name: string,
  minZoom: number,
  maxZoom: number,
  want: number,
  onProgress?: OnProgress,
): Promise<string | null> =>
  create({ bounds, minZoom, maxZoom }, { area: "route", name, kind: "route", ver: "", want }, onProgress);

export async function remove(id: string): Promise<boolean> {
  try {
    await mapStore.remove(id);
    listeners.tell();
    return true;
  } catch (error) {
    caught("offline.remove")(error);
    return false;
  }
}

/** Whether a download may begin without asking the user. */
export const mayStartSilently = (bytes: number): boolean =>
  bytes <= ASK_ALWAYS_BYTES && readKind() === "wifi";

/** Sizes are written alike in every language. */
export function mb(bytes: number): string {
  if (bytes >= 2 ** 30) return `${(bytes / 2 ** 30).toFixed(1).replace(".", ",")} ГБ`;
  return `${Math.max(1, Math.round(bytes / 2 ** 20) || 0)} МБ`;
}

/** What packs take together: nothing where there are none, however small a pack is shown. */
export const sizeOf = (all: readonly OfflinePack[]): string => (all.length ? mb(bytesOf(all)) : "0 МБ");

/** On Wi-Fi unfinished packs go on by themselves; off it they stop, unless the user has asked for them. */
export async function followNetwork(): Promise<void> {
  for (const pack of await packs()) {
    if (isComplete(pack) || pack.isTooLarge) continue;
    if (readKind() === "wifi") {
      if (!isLoading(pack)) await resume(pack);
    } else if (pack.state === "active" && !wanted.has(pack.id)) {
      await pause(pack.id, pack.kind);
    }
  }
}

/** Packs follow the network from now on. */
export function start(): void {
  onKindChange(() => void followNetwork());
  void followNetwork();
}
