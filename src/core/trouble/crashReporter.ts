// Catches what no code of the app handled, keeps it on the device and sends it to the server later:
// the app may end right after the error. Repeats of an error in one build are one record.
import * as v from "valibot";
import { appState } from "../../platform/appState";
import { build } from "../../platform/build";
import { device } from "../../platform/device";
import { files } from "../../platform/files";
import { uncaughtErrors } from "../../platform/uncaughtErrors";
import { ask } from "../asking/server";
import { flag, listOf } from "../checked";
import { KEYS } from "../config";
import { createQueueFile } from "../kept/queueFile";
import { peek } from "../kept/storage";
import { twoDecimals } from "../twoDecimals";
import { crashDevKey } from "../whatLeaves";
import { errorText } from "./errorText";

const QUEUE_MAX = 50;
const QUEUE_CHARS = 1024 * 1024;
const TYPE_CHARS = 64;
const MESSAGE_CHARS = 400;
const STACK_CHARS = 2000;
const SIGNED_STACK_LINES = 3;

const deviceProfile = v.object({
  os: v.string(),
  osVersion: v.string(),
  model: v.nullable(v.string()),
  width: v.number(),
  height: v.number(),
  density: v.number(),
  fontScale: v.number(),
  lang: v.string(),
});

const crashRecord = v.object({
  sig: v.string(),
  fatal: v.boolean(),
  type: v.string(),
  message: v.string(),
  stack: v.string(),
  device: deviceProfile,
  appVersion: v.string(),
  buildCode: v.number(),
  buildRev: v.string(),
  firstAt: v.number(),
  lastAt: v.number(),
  count: v.number(),
});
type CrashRecord = v.InferOutput<typeof crashRecord>;

/** The reply names the errors that the server took. */
export const crashSend = (dev: string, crashes: readonly CrashRecord[]) =>
  ask(v.object({ ok: flag, acceptedSig: listOf(v.string()) }), {
    path: "/crash",
    fields: { dev, crashes },
    identified: false,
  });

const keyOf = ({ buildCode, sig }: CrashRecord): string => `${sig} ${buildCode}`;

const queue = createQueueFile<CrashRecord>({
  directory: files.documentDir,
  name: "crash_queue.json",
  record: crashRecord,
  keyOf,
  tidy(records) {
    const newest = records.slice(-QUEUE_MAX);
    if (JSON.stringify(newest).length <= QUEUE_CHARS) return newest;
    return newest.slice(-Math.max(1, Math.floor(newest.length / 2)));
  },
});

function told<T>(ask: () => T | undefined, otherwise: T): T {
  try {
    return ask() ?? otherwise;
  } catch {
    return otherwise;
  }
}

function profileOfDevice(): v.InferOutput<typeof deviceProfile> {
  const brandAndModel = [told(device.brand, ""), told(device.model, "")].filter(Boolean).join(" ");
  return {
    os: "android",
    osVersion: told(device.osRelease, "") || told(device.osVersion, ""),
    model: brandAndModel || null,
    width: told(() => Math.round(device.window().width), 0),
    height: told(() => Math.round(device.window().height), 0),
    density: told(() => twoDecimals(device.window().pixelRatio), 1),
    fontScale: told(() => twoDecimals(device.window().fontScale), 1),
    lang: peek(KEYS.lang) || "ru",
  };
}

/** The same for the same error, whatever follows the first lines of its stack. */
function signatureOf(type: string, message: string, stack: string): string {
  const signed = [type, message, stack.split("\n", SIGNED_STACK_LINES).join("\n")].join("|");
  let hash = 5381;
  for (let i = 0; i < signed.length; i++) hash = (Math.imul(hash, 33) + signed.charCodeAt(i)) | 0;
  return (hash >>> 0).toString(36);
}

function recordCrash(error: unknown, fatal: boolean): void {
  const facts = (error ?? {}) as { name?: unknown; stack?: unknown };
  const type = String(facts.name || "Error");
  const message = error === null || error === undefined ? String(error) : errorText(error);
  const stack = String(facts.stack || "");
  const sig = signatureOf(type, message, stack);
  const { buildCode, buildRev, versionName } = build;
  const now = Date.now();

  const known = queue.read().find((crash) => crash.sig === sig && crash.buildCode === buildCode);
  const crash: CrashRecord = known
    ? { ...known, fatal: known.fatal || fatal, lastAt: now, count: known.count + 1 }
    : {
        sig,
        fatal,
        type: type.slice(0, TYPE_CHARS),
        message: message.slice(0, MESSAGE_CHARS),
        stack: stack.slice(0, STACK_CHARS),
        device: profileOfDevice(),
        appVersion: versionName,
        buildCode,
        buildRev,
        firstAt: now,
        lastAt: now,
        count: 1,
      };
  queue.put([crash]);
}

/** For who catches an error that should never be; it throws none of its own. */
export function reportCrash(error: unknown, fatal = false): void {
  try {
    recordCrash(error, fatal);
  } catch {
    // Whoever else wants to hear of the error must do so in any case.
  }
}

/** What the server has not taken yet. */
export const waiting = (): readonly CrashRecord[] => queue.read();

let isSending = false;

/** One upload attempt; what the server does not take stays for the next one. */
export async function flush(): Promise<void> {
  const sent = queue.read();
  if (isSending || sent.length === 0) return;
  const dev = crashDevKey(peek(KEYS.deviceId) ?? "");
  isSending = true;
  const reply = await crashSend(dev, sent);
  isSending = false;
  if (!reply.ok) return;
  const { acceptedSig } = reply;
  const taken = acceptedSig?.length ? queue.read().filter(({ sig }) => acceptedSig.includes(sig)) : sent;
  queue.drop(new Set(taken.map(keyOf)));
}

let isInstalled = false;

/** A second call does nothing. */
export function install(): void {
  if (isInstalled) return;
  isInstalled = true;
  const earlier = uncaughtErrors.getHandler();
  uncaughtErrors.setHandler((error, isFatal) => {
    reportCrash(error, isFatal);
    // It may end the app: the record is on disk by now.
    earlier?.(error, isFatal);
  });
  void flush();
  appState.onChange((state) => {
    if (state === "active") void flush();
  });
}
