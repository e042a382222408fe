// For tests of whole drives, without HTTP and in no time: what the stand-in server keeps, behind a network that
// the test rules, and runs of the program on one phone.
import { Readable } from "node:stream";
import { vi } from "vitest";
import { MemoryStorage, webStorage } from "../../src/platform/browser/webStorage.ts";
import { tripsOf } from "../operations/trips.ts";
import { accountsOf, ticketOf } from "../people/accounts.ts";
import { type Answer, createStandIn } from "../standIn.ts";

export const START_MS = Date.UTC(2026, 2, 7, 9);

/**
 * "silent": no answer ever comes. "late": one comes after 14 s, just before the app gives up. "deaf": the server
 * takes what it is told, but its answers are lost.
 */
export type Net = "up" | "down" | "silent" | "late" | "deaf" | "nonsense" | "error";

/** The stand-in server behind `fetch`. Uploads, headers and faults work as over a real connection. */
export function createServer() {
  const standIn = createStandIn();
  const its = Object.assign(standIn, {
    net: "up" as Net,
    /** How often anybody wanted something of it, heard or not. */
    asked: 0,
    trips: () => [...tripsOf(standIn.world).values()],
    account: (key: string) => accountsOf(standIn.world).get(key),
  });

  vi.stubGlobal("fetch", async (address: string, init: RequestInit = {}): Promise<Response> => {
    const { net } = its;
    const { method = "GET", signal } = init;
    its.asked++;
    if (net === "down") throw new TypeError("Network request failed");
    if (net === "silent") return forEver(signal);
    if (net === "nonsense") return new Response("<html>Sign in to this Wi-Fi</html>");
    if (net === "error") return Response.json({ error: "busy" }, { status: 503 });
    const url = new URL(address);
    const answering = its.answer({
      method,
      url,
      headers: { host: url.host, ...Object.fromEntries(new Headers(init.headers)) },
      bytes: Buffer.from(await new Response(init.body).arrayBuffer()),
    });
    // The app may give up before the server has begun.
    const answer = await Promise.race([answering, forEver(signal)]);
    if (net === "deaf") return forEver(signal);
    if (net === "late") await new Promise((resolve) => setTimeout(resolve, 14_000));
    if (!answer) throw new TypeError("Network request failed");
    const response = responseOf(answer, signal);
    response.headers.set("date", new Date(standIn.world.nowMs()).toUTCString());
    return response;
  });
  return its;
}

const forEver = (signal?: AbortSignal | null) =>
  new Promise<never>((_, reject) => signal?.addEventListener("abort", () => reject(signal.reason)));

function responseOf({ reply, cut }: Answer, signal?: AbortSignal | null): Response {
  const { status, type, headers, content } = reply;
  const init = { status, headers: { ...headers, "content-type": type } };
  if (cut) {
    const body = new ReadableStream({
      async start(stream) {
        stream.enqueue(new Uint8Array(cut.part));
        if (cut.then === "stall") await forEver(signal).catch(() => {});
        stream.error(new TypeError("The connection broke"));
      },
    });
    return new Response(body, init);
  }
  if (content instanceof Readable) return new Response(Readable.toWeb(content) as ReadableStream, init);
  return new Response(typeof content === "string" ? content : new Uint8Array(content), init);
}

function setUp(store: Storage, deviceId: string): void {
  store.setItem("permission:location", "granted");
  store.setItem("kv:qv_onb", "1");
  store.setItem("kv:qv_did", deviceId);
}

/** A phone on which somebody has been through the welcome and allowed positions. */
export function newPhone(): void {
  webStorage().clear();
  setUp(webStorage(), "phone");
}

const STORES = [Symbol.for("trovik.webStorage"), Symbol.for("trovik.webCaches")];
const deviceOf = ({ body, headers }: RequestInit): unknown =>
  new Headers(headers).get("x-qv-dev") ?? (typeof body === "string" && JSON.parse(body).deviceId);

/**
 * Somebody's phone beside the usual one, with a store, files, positions, push token and network of its own. To be
 * had once the server is there. Requests that do not say who asks go out through the usual phone's network.
 */
export function phoneOf(handle: string) {
  const deviceId = `phone-of-${handle}`;
  const store = new MemoryStorage();
  setUp(store, deviceId);
  store.setItem("kv:qv_ticket", ticketOf(handle));
  store.setItem("permission:notifications", "granted");
  const usualFetch = globalThis.fetch;
  const others: Record<symbol, unknown> = globalThis as never;
  const its: Record<symbol, unknown> = { [STORES[0] as symbol]: store };
  const exchangeStores = () => {
    for (const name of STORES) [others[name], its[name]] = [its[name], others[name]];
  };
  return {
    store,
    /** One run of the program on it. */
    async run(): Promise<Program> {
      const fetchOfOthers = globalThis.fetch;
      globalThis.fetch = usualFetch;
      exchangeStores();
      const program = await runProgram();
      exchangeStores();
      const fetchHere = globalThis.fetch;
      globalThis.fetch = (input, init = {}) =>
        (deviceOf(init) === deviceId ? fetchHere : fetchOfOthers)(input, init);
      return program;
    },
  };
}

/** One run of the program: the module tree loaded afresh over the phone's store. */
export async function runProgram() {
  vi.resetModules();
  const [trip, sources, storage, account, { setReceivers }, { drive }, { appStateControls }, platform] =
    await Promise.all([
      import("../../src/drive/trip/trip.ts"),
      import("../../src/drive/trip/sources.ts"),
      import("../../src/core/kept/storage.ts"),
      import("../../src/core/who/account.ts"),
      import("../../src/drive/trip/receivers.ts"),
      import("../../src/platform/browser/drivePlayer.ts"),
      import("../../src/platform/appState.web.ts"),
      import("../../src/platform/keyValue.web.ts"),
    ]);
  const { handleFixes } = await import("../../src/drive/trip/pipeline.ts");
  const netState = await import("../../src/core/asking/netState.ts");
  const { networkControls } = await import("../../src/platform/network.web.ts");
  const { locationControls } = await import("../../src/platform/location.web.ts");
  const { keyValue, keyValueControls } = platform;
  sources.defineTripTask();
  return {
    trip,
    storage,
    account,
    drive,
    setReceivers,
    handleFixes,
    app: appStateControls,
    location: locationControls,
    network: networkControls,
    store: keyValueControls,
    /** The screens open. */
    async open() {
      await storage.warmUp();
      netState.start();
      await trip.startUpTrips();
    },
    /** The phone can still remove what is stored, but takes nothing new. */
    fill() {
      keyValue.setItem = async () => {
        throw new Error("No space left");
      };
    },
    /** Only so many more of its writes reach the phone. */
    failAfterWrites(count: number) {
      const { setItem, removeItem } = keyValue;
      const use = () => {
        if (count-- <= 0) keyValueControls.broken = { read: true, write: true };
      };
      keyValue.setItem = (key, text) => {
        use();
        return setItem(key, text);
      };
      keyValue.removeItem = (key) => {
        use();
        return removeItem(key);
      };
    },
  };
}
export type Program = Awaited<ReturnType<typeof runProgram>>;

/** The phone ends all runs of the program, wherever they are. */
export async function endPrograms(...programs: readonly Pick<Program, "store">[]): Promise<void> {
  for (const { store } of programs) store.broken = { read: true, write: true };
  await vi.advanceTimersByTimeAsync(0);
  const now = Date.now();
  // It sets the clock back, too.
  vi.clearAllTimers();
  vi.setSystemTime(now);
}
