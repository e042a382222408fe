/*
 * These tests run the real outbox, unread count and conversation together against a simulated
 * server and a simulated phone. Each test makes a server, then loads the program with `run`, and a
 * second `run` in the same test stands for the app starting again with what the phone kept. The
 * clock moves by `pass`, so retries and polls happen at known moments. What is checked is both
 * what the screens would show and what the server holds for each person.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createServer, endPrograms, newPhone } from "../../../dev/testing/phone.ts";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import type { Message, ThreadRow } from "./api";

emptyPhone();
beforeEach(() => {
  newPhone();
  webStorage().setItem("kv:qv_ticket", "ticket-nok");
});

const MINUTE_MS = 60_000;
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/** One run of the program on Nok's phone, with its screens open. */
async function run() {
  // The modules keep state of their own, such as the unread count and the delivery listeners.
  // Without the reset, a second run would get the same instances back and would be no restart.
  vi.resetModules();
  const [outbox, unread, storage, netState, account] = await Promise.all([
    import("./outbox"),
    import("./unread"),
    import("../../core/kept/storage"),
    import("../../core/asking/netState"),
    import("../../core/who/account"),
  ]);
  // Imported after the reset as well, so that these controls belong to the same module instances
  // as the program under test.
  const { networkControls } = await import("../../platform/network.web");
  const { keyValueControls } = await import("../../platform/keyValue.web");
  const { appStateControls } = await import("../../platform/appState.web");
  const { createConversation } = await import("./conversation");
  await storage.warmUp();
  netState.start();
  // Starts the outbox along with the polling. The zero-length pass then lets the first answers
  // settle while the clock stands still.
  unread.follow();
  await pass(0);
  return {
    ...outbox,
    ...unread,
    account,
    createConversation,
    network: networkControls,
    app: appStateControls,
    store: keyValueControls,
  };
}

/** Nok's conversation with Nui, as either of them sees it. */
async function conversation(server: ReturnType<typeof createServer>) {
  // Asks the server anew on each call, so the unread flag is the present one.
  const its = async (who: string) => {
    const { threads } = (await server.as(who).get("/svc/inq-threads")) as { threads: ThreadRow[] };
    return threads.find(({ ctx_kind }) => ctx_kind === "biz");
  };
  const id = (await its("nok"))?.id ?? "";
  return {
    id,
    isUnreadBy: async (who: string) => (await its(who))?.unread,
    async readBy(who: string): Promise<(string | undefined)[]> {
      const reply = await server.as(who).get("/svc/inq-messages", { thread_id: id });
      // Leaves out the first four messages, so the rest can be compared with just what the test
      // wrote.
      return (reply as { messages: Message[] }).messages.slice(4).map(({ body }) => body);
    },
  };
}

test("what was written in a tunnel is read once and in order, though answers got lost and the app ended", async () => {
  const server = createServer();
  const { id, readBy } = await conversation(server);
  const first = await run();
  server.net = "deaf";
  // Not awaited: the promise settles with the first try, and the clock moves only in the pass that
  // follows.
  void first.sendMsg(id, "At the second pier");
  await pass(MINUTE_MS);
  void first.sendMsg(id, "At nine");
  await pass(MINUTE_MS);
  await endPrograms(first);
  first.store.broken = { read: false, write: false };
  server.net = "down";
  const second = await run();
  void second.sendMsg(id, "At ten, I meant");
  await pass(MINUTE_MS);
  const { createConversation } = second;
  const seen = createConversation(id);
  // The list is never loaded in this test, so the bubbles learn what was delivered through this
  // subscription alone. It has to stand before the network returns.
  seen.follow();
  expect(seen.bubbles.read().map(({ isWaiting, message }) => [isWaiting, message.body])).toEqual([
    [true, "At the second pier"],
    [true, "At nine"],
    [true, "At ten, I meant"],
  ]);
  server.net = "up";
  await pass(5 * MINUTE_MS);
  const all = ["At the second pier", "At nine", "At ten, I meant"];
  expect(await readBy("nui")).toEqual(all);
  expect(seen.bubbles.read().map(({ isWaiting, message }) => [isWaiting, message.body])).toEqual(
    all.map((body) => [false, body]),
  );
});

test("what the server took without being heard stands there once, and what it has not taken waits below", async () => {
  const server = createServer();
  const { id } = await conversation(server);
  const { sendMsg, createConversation } = await run();
  await sendMsg(id, "OK");
  // The gap tells the first "OK" from the second. Were the older message matched to the second
  // entry, the third entry could claim the newer message and would no longer show as waiting.
  await pass(20_000);
  server.faults.set("/svc/inq-send", { drop: "reply" });
  const seen = createConversation(id);
  void sendMsg(id, "OK");
  await pass(1000);
  void sendMsg(id, "OK");
  await seen.load();
  const shown = () => seen.bubbles.read().flatMap((one) => (one.message.body === "OK" ? one.isWaiting : []));
  expect(shown()).toEqual([false, false, true]);
  server.faults.clear();
  await pass(MINUTE_MS);
  await seen.load();
  expect(shown()).toEqual([false, false, false]);
});

test("the badge rises for a conversation that nobody looks at, keeps its count without an answer, and falls when it is read", async () => {
  const server = createServer();
  // The newest message comes first there.
  server.speaksOtherwise = true;
  const { id, isUnreadBy } = await conversation(server);
  const { unread, createConversation, app } = await run();
  expect(unread.read()).toBe(2);
  const open = createConversation(id);
  // Loaded but not looked at, so nothing is marked as read and the badge stays at 2.
  await open.load();
  await pass(0);
  // It lies beneath something else.
  expect(unread.read()).toBe(2);
  const cover = open.look();
  await pass(0);
  expect(unread.read()).toBe(1);
  await server.as("nui").post("/svc/inq-send", { thread_id: id, body: "Hello?" });
  cover();
  await open.load();
  await pass(0);
  expect(await isUnreadBy("nok")).toBe(true);
  open.look();
  await pass(0);
  expect(await isUnreadBy("nok")).toBe(false);

  // The second look has not ended, yet a conversation counts as being read only while the app is
  // active.
  app.background();
  await server.as("nui").post("/svc/inq-send", { thread_id: id, body: "Are you there?" });
  await open.load();
  // Emptied so that the next ten minutes can be shown to bring no request at all from the hidden
  // app.
  server.requests.length = 0;
  await pass(10 * MINUTE_MS);
  expect(server.requests.map(({ path }) => path)).toEqual([]);
  expect(await isUnreadBy("nok")).toBe(true);
  app.foreground();
  await pass(0);
  expect(unread.read()).toBe(2);

  // The minute brings a poll that fails, and the count keeps its last value instead of falling to
  // 0.
  server.net = "error";
  await pass(MINUTE_MS);
  expect(unread.read()).toBe(2);
  server.net = "up";
  await open.load();
  await pass(0);
  expect(unread.read()).toBe(1);

  app.background();
  await server.as("nui").post("/svc/inq-send", { thread_id: id, body: "I'm at the pier" });
  app.foreground();
  await pass(0);
  expect(unread.read()).toBe(2);
});
