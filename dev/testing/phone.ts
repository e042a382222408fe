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

/** "late": the server takes a request at once and answers after 14 s. "deaf": it takes it, and no answer comes. */
export type Net = "up" | "down" | "silent" | "late" | "deaf" | "nonsense" | "error";

export function createServer() {
  const world = createWorld();
  const its = {
    net: "up" as Net,
    requests: [] as { path: string; body: Record<string, unknown> }[],
    trips: () => [...tripsOf(world).values()],
    account: (key: string) => accountsOf(world).get(key),
  };
  const forEver = (signal?: AbortSignal | null) =>
    new Promise<never>((_, reject) => signal?.addEventListener("abort", () => reject(signal.reason)));

  vi.stubGlobal("fetch", async (address: string, { method = "GET", body, signal }: RequestInit = {}) => {
    const { pathname, searchParams } = new URL(address);
    const { net } = its;
    if (net === "down") throw new TypeError("Network request failed");
    if (net === "silent") return forEver(signal);
    if (net === "nonsense") return new Response("<html>Sign in to this Wi-Fi</html>");
    if (net === "error") return new Response("{}", { status: 502 });
    const fields = typeof body === "string" ? JSON.parse(body) : {};
    its.requests.push({ path: pathname, body: fields });
    const operation = operations.get(`${method} ${pathname}`);
    const reply = await operation?.({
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

/** One run of the program: the module tree loaded afresh over the phone's store. */
export async function runProgram() {
  vi.resetModules();
  const [trip, sources, storage, receivers, { drive }, { appStateControls }, { keyValue, keyValueControls }] =
    await Promise.all([
      import("../../src/drive/trip/trip.ts"),
      import("../../src/drive/trip/sources.ts"),
      import("../../src/core/storage.ts"),
      import("../../src/drive/trip/receivers.ts"),
      import("../../src/platform/browser/drivePlayer.ts"),
      import("../../src/platform/appState.web.ts"),
      import("../../src/platform/keyValue.web.ts"),
    ]);
  const { locationControls } = await import("../../src/platform/location.web.ts");
  sources.defineTripTask();
  return {
    trip,
    storage,
    drive,
    receivers,
    app: appStateControls,
    location: locationControls,
    store: keyValueControls,
    /** What the screens do first. */
    async open() {
      await storage.warmUp();
      await trip.startUpTrips();
    },
    /** Its next writes but so many never reach the phone's store. */
    dieAfterWrites(count: number) {
      const write = keyValue.setItem;
      const remove = keyValue.removeItem;
      const may = () => {
        if (count-- > 0) return;
        keyValueControls.broken = { read: true, write: true };
      };
      keyValue.setItem = (key, text) => {
        may();
        return write(key, text);
      };
      keyValue.removeItem = (key) => {
        may();
        return remove(key);
      };
    },
  };
}
export type Program = Awaited<ReturnType<typeof runProgram>>;

/** A phone that has never seen the app, but for the welcome. */
export function newPhone(): void {
  webStorage().clear();
  webStorage().setItem("permission:location", "granted");
  webStorage().setItem("kv:qv_onb", "1");
  webStorage().setItem("kv:qv_did", "phone");
}
