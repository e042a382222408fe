import { beforeEach, expect, test, vi } from "vitest";
import { accountBy } from "../../../dev/people/accounts.ts";
import { notify, tokensOf } from "../../../dev/people/push.ts";
import { createServer, newPhone } from "../../../dev/testing/phone.ts";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

emptyPhone(Date.UTC(2026, 2, 7, 9));
beforeEach(() => {
  newPhone();
  webStorage().setItem("permission:notifications", "granted");
  // Put straight into the browser's storage, before a run loads it: the program finds itself
  // signed in, with the account to which `send` writes.
  webStorage().setItem("kv:qv_ticket", "ticket-nok");
  webStorage().setItem("kv:qv_lang", "en");
});

/**
 * The async variant also lets promises settle between the timers, which the chains of requests
 * behind a message need.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/** One run of the program; with its screens unless the phone woke it for a message alone. */
async function run({ hasScreens = true } = {}) {
  // Module state outlives a test unless it is dropped here. All imports come after it, so they
  // share one new set of modules, as after a fresh start of the app; what a test imports later
  // joins the same set.
  vi.resetModules();
  const [
    push,
    registration,
    account,
    storage,
    { notificationControls },
    { appStateControls },
    { createScreenStack },
  ] = await Promise.all([
    import("./push"),
    import("../../account/push"),
    import("../../core/who/account"),
    import("../../core/kept/storage"),
    import("../../platform/notifications.web"),
    import("../../platform/appState.web"),
    import("../../navigation/screenStack"),
  ]);
  push.definePushTask();
  // Has to come before the first message: the task leaves messages alone while the app is active.
  if (!hasScreens) appStateControls.background();
  await storage.warmUp();
  const screens = createScreenStack();
  // Without this call there are no listeners and no registration, only the task defined above.
  if (hasScreens) push.start(screens);
  // `start` does not wait for `register`; this gives it time to reach the server before a test
  // sends anything.
  await pass(100);
  return {
    ...registration,
    account,
    storage,
    phone: notificationControls,
    app: appStateControls,
    shown: () => notificationControls.shown().map(({ id, title, body }) => [id, title, body].join(": ")),
    open: () => screens.read().stack.map(({ id }) => id),
    // Without a button the touch is on the message itself; with one, `answerButton` gets to decide
    // first.
    tap: async (id: string, button?: string) => {
      notificationControls.tap(id, button);
      await pass(100);
    },
  };
}

function send(server: ReturnType<typeof createServer>, ...messages: Record<string, string | number>[]) {
  const nok = accountBy(server.world, "handle", "nok");
  for (const message of messages) if (nok) notify(server.world, nok, message);
  return pass(1000);
}

test("every kind of message says what it is about, also where the phone woke the app for it", async () => {
  const server = createServer();
  // This run is there to register the phone, which only `start` does. The one after it has the
  // task alone and receives on that registration.
  await run();
  const { shown } = await run({ hasScreens: false });
  await send(
    server,
    { kind: "hs_in" },
    { kind: "ev_soon", event_id: "nobody's" },
    { kind: "ev_day" },
    { kind: "adcab", campaign_id: "7", act: "no" },
    { kind: "adcab" },
    { kind: "dig" },
    { kind: "fb", n: 1, cat: "How?!" },
    { kind: "news" },
    {},
  );
  // Nine messages make six lines. The empty one has no kind, so `silent` drops it; an event
  // message without an event and a campaign message without a campaign get no line of their own.
  expect(shown()).toEqual([
    "hs_in: Trovik: New contact request",
    "news: Trovik: New notification",
    "ev_nobody's: Trovik: An event you are going to starts soon",
    "adcab_7: Trovik: Campaign rejected. See the reason in the Ads section.",
    "dig_drv: Your week in review: Kilometers driven: 213\nGoing to your events: 3\nVotes on your reviews: 1",
    "fb: Trovik: You drove 64 km today. How were the turn prompts?",
  ]);
});

test("a message shows who writes and what, unless the user wants neither seen", async () => {
  const server = createServer();
  const { shown, setPreview, tap, open } = await run();
  const { threads } = (await server.as("nui").get("/svc/inq-threads")) as { threads: { id: string }[] };
  const say = async (body: string) => {
    await server.as("nui").post("/svc/inq-send", { thread_id: threads[0]?.id, body });
    await pass(1000);
  };
  await say("The parrot has arrived");
  setPreview(false);
  await say("It talks");
  // The id is what stands before the first colon. It is kept to show that later messages of the
  // thread replace this line and do not add to it: after three messages there is still one.
  const [id = ""] = shown()[0]?.split(":") ?? [];
  expect(shown()).toEqual([`${id}: Trovik: New message`]);
  setPreview(true);
  await say("A lot");
  expect(shown()).toEqual([`${id}: หนุ่ย เรือนทราย: A lot`]);
  await tap(id);
  expect(open()).toEqual(["dmthread"]);
  // Who looks at the conversation needs no telling.
  const { createConversation } = await import("../../social/messages/conversation");
  // From here `isBeingRead` holds for the thread, so `take` still hears the news but announces
  // nothing.
  createConversation(threads[0]?.id ?? "").look();
  await say("About you");
  expect(shown()).toEqual([]);
});

test("a contact request opens its conversation, or where requests wait when that cannot be found", async () => {
  const server = createServer();
  const { tap, open } = await run();
  const { followInboxTab } = await import("../../social/messages/inboxTab");
  const tabs: string[] = [];
  // Collects the tabs in the order they are told, so that the inbox can be checked together with
  // the stack of screens.
  followInboxTab((tab) => tabs.push(tab));
  const { threads } = (await server.as("nok").get("/svc/inq-threads")) as { threads: { id: string }[] };
  const known = threads[0]?.id ?? "";
  await send(server, { kind: "hs_in", thread_id: known }, { kind: "hs_in", thread_id: "gone" });
  await tap(`dm_${known}`);
  expect([open(), tabs]).toEqual([["dmthread"], ["chats"]]);
  await tap("dm_gone");
  // The second touch adds a screen on top of the first. A thread that cannot be found leads to the
  // inbox, with its tab of requests.
  expect([open(), tabs]).toEqual([
    ["dmthread", "dm"],
    ["chats", "requests"],
  ]);
});

test("an answer is given without opening the app, and stays to be given when it gets lost", async () => {
  const server = createServer();
  await run();
  const { shown, tap, open } = await run({ hasScreens: false });
  await send(server, { kind: "fbf", c: "tip", n: 3, cat: "tips" });
  const question = shown();
  server.net = "down";
  await tap("fbf", "fb:2");
  // The answer did not get through, so the question must still stand there unchanged, or there
  // would be nothing left to touch again.
  expect(shown()).toEqual(question);
  server.net = "up";
  await tap("fbf", "fb:2");
  // The thanks take the question's place under the same id, so one line is left and not two.
  expect(shown()).toEqual(["fbf: Trovik: Thank you, your answer is saved. One point added to your wallet."]);
  expect(open()).toEqual([]);
});

test("a question's page opens where it may: with the app, or by a touch on what the button left there", async () => {
  const server = createServer();
  const { shown, phone, tap, app } = await run();
  const { API_BASE } = await import("../../core/config");
  const { phoneLog } = await import("../../platform/browser/phone");
  const opened = () => phoneLog("opened").map(({ url }) => url);
  // Only the scheme is changed, and only where it is plain http; the page stays on the app's own
  // host.
  const u = `${API_BASE.replace(/^http:/, "https:")}/help`;
  const question = { kind: "fb", n: 1, cat: "how", u };
  await send(server, question);
  const [text] = shown();
  app.background();
  await tap("fb", "fb:1");
  // From the background the button opens no page. The text remains without its buttons, and a
  // touch on it can still open the page.
  expect([shown(), phone.shown()[0]?.buttons, opened()]).toEqual([[text], undefined, []]);
  await tap("fb");
  expect([shown(), opened()]).toEqual([[], [u]]);
  // In this second round the button opens the page at once. The list then holds the page twice,
  // one opening for each round.
  await send(server, question);
  await tap("fb", "fb:1");
  expect([shown(), opened()]).toEqual([[], [u, u]]);
});

test("who signed out leaves nothing in the shade, and nothing more comes, also without a network", async () => {
  const server = createServer();
  const { unregister, account, storage, shown, register } = await run();
  await send(server, { kind: "hs_in" });
  expect(shown()).toHaveLength(1);
  server.net = "down";
  const { notifications } = await import("../../platform/notifications.web");
  const { deletePushToken } = notifications;
  // With this and the dead network neither the phone nor the server gives up the token, so
  // messages for the old account can still arrive once the net is back.
  notifications.deletePushToken = () => Promise.reject(new Error("No network"));
  await unregister();
  await account.forgetSignIn();
  // Makes the listener in `start` run `forgetShown` and then `register`; the first of these clears
  // the shade.
  account.changed();
  await pass(100);
  expect(shown()).toEqual([]);
  server.net = "up";
  await send(server, { kind: "hs_in" });
  expect(shown()).toEqual([]);

  // The ticket changes but `account.changed` is not called yet: a message for the earlier account
  // must stay unseen in this gap too.
  await storage.set("qv_ticket", "ticket-anton");
  await send(server, { kind: "hs_in" });
  expect(shown()).toEqual([]);
  notifications.deletePushToken = deletePushToken;
  account.changed();
  await pass(100);
  await register();
  await send(server, { kind: "hs_in" });
  expect(shown()).toEqual([]);
  const anton = accountBy(server.world, "handle", "anton");
  // Shows that the silence above does not come from a phone without registration: its token now
  // belongs to the new account.
  expect([...tokensOf(server.world).values()]).toContain(anton?.id);
});

test("a link in a message opens only a page of the app's own server", async () => {
  createServer();
  const { phone, tap, open, shown } = await run();
  const { API_BASE } = await import("../../core/config");
  const { phoneLog } = await import("../../platform/browser/phone");
  const own = `${API_BASE.replace(/^http:/, "https:")}/news`;
  // One page of the server itself, a host whose name merely begins like the server's, a wholly
  // different host, and a number to dial. The second would pass a plain comparison of beginnings.
  for (const u of [own, `${own.replace("/news", "")}.evil.example/`, "https://evil.example/", "tel:112"]) {
    // The title makes `silent` give null, so `announce` has no part in this: the link is met only
    // when the message is touched.
    phone.push({ kind: "news", u }, { title: "News" });
    const { id = "" } = phone.shown().at(-1) ?? {};
    await tap(id);
  }
  expect(phoneLog("opened").map(({ url }) => url)).toEqual([own]);
  expect([open(), shown()]).toEqual([[], []]);
});
