// For tests of whole drives, without HTTP and in no time: what the stand-in server keeps, behind a network that
// the test rules, and runs of the program on one phone.
import { vi } from "vitest";
import { webStorage } from "../../src/platform/browser/webStorage.ts";
import { accountsOf } from "../accounts.ts";
import { Reply } from "../operation.ts";
import { operations } from "../operations/index.ts";
import { tripsOf } from "../operations/trips.ts";
import { createWorld } from "../world.ts";

export const START_MS = Date.UTC(2026, 2, 7, 9);

/**
 * "silent": no answer ever comes. "late": one comes after 14 s, just before the app gives up. "deaf": the server
 * takes what it is told, but its answers are lost.
 */
export type Net = "up" | "down" | "silent" | "late" | "deaf" | "nonsense" | "error";

export function createServer() {
  const world = createWorld();
  const its = {
    net: "up" as Net,
    /** How often anybody wanted something of it, heard or not. */
    asked: 0,
    requests: [] as { path: string; body: Record<string, unknown> }[],
    trips: () => [...tripsOf(world).values()],
    account: (key: string) => accountsOf(world).get(key),
  };
  const forEver = (signal?: AbortSignal | null) =>
    new Promise<never>((_, reject) => signal?.addEventListener("abort", () => reject(signal.reason)));

  vi.stubGlobal("fetch", async (address: string, { method = "GET", body, signal }: RequestInit = {}) => {
    const { pathname, searchParams } = new URL(address);
    const { net } = its;
    its.asked++;
    if (net === "down") throw new TypeError("Network request failed");
    if (net === "silent") return forEver(signal);
    if (net === "nonsense") return new Response("<html>Sign in to this Wi-Fi</html>");
    if (net === "error") return Response.json({ error: "busy" }, { status: 503 });
    const fields = typeof body === "string" ? JSON.parse(body) : {};
    its.requests.push({ path: pathname, body: fields });
    const reply = await operations.get(`${method} ${pathname}`)?.({
      world,
      body: fields,
      bytes: Buffer.alloc(0),
      query: searchParams,
      headers: {},
      rest: "",
    });
    if (net === "deaf") return forEver(signal);
    if (net === "late") await new Promise((resolve) => setTimeout(resolve, 14_000));
    if (reply instanceof Reply) return new Response(String(reply.content), { status: reply.status });
    return Response.json(reply ?? {});
  });
  return its;
}

/** A phone on which somebody has been through the welcome and allowed positions. */
export function newPhone(): void {
  webStorage().clear();
  webStorage().setItem("permission:location", "granted");
  webStorage().setItem("kv:qv_onb", "1");
  webStorage().setItem("kv:qv_did", "phone");
}

/** One run of the program: the module tree loaded afresh over the phone's store. */
export async function runProgram() {
  vi.resetModules();
  const [trip, sources, storage, account, { setReceivers }, { drive }, { appStateControls }, platform] =
    await Promise.all([
      import("../../src/drive/trip/trip.ts"),
      import("../../src/drive/trip/sources.ts"),
      import("../../src/core/storage.ts"),
      import("../../src/core/account.ts"),
      import("../../src/drive/trip/receivers.ts"),
      import("../../src/platform/browser/drivePlayer.ts"),
      import("../../src/platform/appState.web.ts"),
      import("../../src/platform/keyValue.web.ts"),
    ]);
  const { handleFixes } = await import("../../src/drive/trip/pipeline.ts");
  const netState = await import("../../src/core/netState.ts");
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
export async function endPrograms(...programs: readonly Program[]): Promise<void> {
  for (const { store } of programs) store.broken = { read: true, write: true };
  await vi.advanceTimersByTimeAsync(0);
  const now = Date.now();
  // It sets the clock back, too.
  vi.clearAllTimers();
  vi.setSystemTime(now);
}
