// Brings newer versions to who got the app elsewhere than from a store: finds them, downloads them when the user
// wants one, and hands them to the system's installer.
import * as v from "valibot";
import { publicJson } from "../../core/asking/publicJson";
import { as, text } from "../../core/checked";
import { API_BASE, KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { get, set } from "../../core/kept/storage";
import { caught } from "../../core/navlog/record";
import { createState, type Source } from "../../core/state/state";
import { until } from "../../core/state/until";
import { errorText } from "../../core/trouble/errorText";
import { note } from "../../core/trouble/traceLog";
import { appState } from "../../platform/appState";
import { build } from "../../platform/build";
import { files } from "../../platform/files";
import type { DownloadProgress } from "../../platform/files.types";
import { installer } from "../../platform/installer";
import * as drive from "../root/drive";

/** A store updates its apps itself. */
export const SELF_UPDATE = build.channel === "site";

const UpdateInfo = v.object({ code: v.number(), url: v.pipe(v.string(), v.nonEmpty()), version: text });
export type UpdateInfo = v.InferOutput<typeof UpdateInfo>;

interface DlState {
  phase: "idle" | "downloading" | "installing" | "failed";
  /** -1 while nobody knows how much there is. */
  pct: number;
  mb: number;
}

const found = createState<UpdateInfo | null>(null, caught("update.emit.notify"));
const progress = createState<DlState>({ phase: "idle", pct: 0, mb: 0 }, caught("update.setDl.notify"));
/** The newer version that waits for the user. */
export const updateInfo: Source<UpdateInfo | null> = found;
export const dlState: Source<DlState> = progress;

const enter = (phase: DlState["phase"], pct = 0): void => progress.set({ phase, pct, mb: 0 });
const isUnderWay = (): boolean => ["downloading", "installing"].includes(progress.read().phase);
const nameOf = ({ version, code }: UpdateInfo): string => version || String(code);

const CHECK_EVERY_MS = 15 * 60_000;

let hasFailed = false;
/** Nobody could say whether there is a newer version. */
export const lastCheckFailed = (): boolean => hasFailed;

const storedNumber = async (key: string): Promise<number> => Number.parseInt((await get(key)) ?? "", 10) || 0;

const askForNewest = (isFresh: boolean): Promise<unknown> =>
  isFresh
    ? publicJson(`${API_BASE}/app/latest?t=${Date.now()}`, { "cache-control": "no-cache" })
    : publicJson(`${API_BASE}/app/latest`);

interface Check {
  /** The user asks: also for a version that was put off. */
  force?: boolean;
  /** Also shortly after the last time. */
  skipInterval?: boolean;
}

/** Looks for a newer version and gives it; null when there is none to offer. */
export async function check({ force = false, skipInterval = force }: Check = {}): Promise<UpdateInfo | null> {
  if (!SELF_UPDATE) return null;
  hasFailed = false;
  if (!skipInterval && isWithin(CHECK_EVERY_MS, await storedNumber(KEYS.updateAt))) return null;
  await set(KEYS.updateAt, String(Date.now()));
  let reply: unknown;
  try {
    reply = await askForNewest(force);
  } catch {
    hasFailed = true;
    return null;
  }
  const newest = as(UpdateInfo)(reply);
  if (!newest || newest.code <= build.buildCode) return null;
  if (!force && (await storedNumber(KEYS.updateSeen)) >= newest.code) return null;
  // One that is already coming goes on.
  if (!isUnderWay() || newest.code !== found.read()?.code) enter("idle");
  note(`обновление: доступна версия ${nameOf(newest)}`);
  found.set(newest);
  return newest;
}

/** The user puts the version off: it is offered again only when asked for. */
export async function later(): Promise<void> {
  const update = found.read();
  enter("idle");
  found.set(null);
  if (update) await set(KEYS.updateSeen, String(update.code));
}

const PACKAGE = /^trovik-.*\.apk/;

/** Earlier packages, and what is left of broken downloads. */
function clearPackages(): void {
  try {
    for (const { name } of files.list(files.cacheDir)) {
      if (PACKAGE.test(name)) files.remove(files.cacheDir + name);
    }
  } catch (error) {
    caught("update.open.deleteOld")(error);
  }
}

const MB = 1024 * 1024;

/** Told for each whole percent, or each tenth of a megabyte where nobody knows how many there are. */
function follow({ writtenBytes, expectedBytes }: DownloadProgress): void {
  const before = progress.read();
  const mb = Math.round((writtenBytes / MB) * 10) / 10;
  const pct = expectedBytes ? Math.min(100, Math.round((writtenBytes / expectedBytes) * 100)) : -1;
  if (expectedBytes ? pct !== before.pct : mb !== before.mb) progress.set({ phase: "downloading", pct, mb });
}

/** On the road the installer would cover the map, and from behind another app it cannot come up. */
const untilParked = (): Promise<void> =>
  until(() => !drive.read().running && appState.current() === "active", drive, appState);

/** Downloads the version that was found, and opens the installer with it. */
export async function open(): Promise<void> {
  const update = found.read();
  if (!SELF_UPDATE || !update || isUnderWay()) return;
  /** A still newer one may have been found meanwhile, or the user put this one off. */
  const isWanted = () => found.read()?.code === update.code;
  const file = `${files.cacheDir}trovik-${update.code}.apk`;
  enter("downloading");
  note(`обновление: качаю версию ${nameOf(update)}`);
  clearPackages();
  try {
    await files.download(update.url, file, { onProgress: (bytes) => isWanted() && follow(bytes) });
  } catch (error) {
    if (isWanted()) enter("failed");
    note(`обновление: не скачалось - ${errorText(error)}`);
    return;
  }
  if (!isWanted()) return;
  enter("installing", 100);
  await untilParked();
  if (!isWanted()) return;
  note("обновление: скачано, открываю установщик");
  try {
    await installer.install(file);
    enter("idle");
  } catch (error) {
    enter("failed");
    note(`обновление: установщик не открылся - ${errorText(error)}`);
    await installer.openPermission().catch(caught("update.open.manageSources"));
  }
}
