// Whatever people write and send, over a line that loses the replies: it is there once, and as they want it.
import { beforeEach, expect, test, vi } from "vitest";
import { accountBy } from "../../dev/people/accounts.ts";
import { postsOf } from "../../dev/people/posts.ts";
import { allEvents } from "../../dev/places/events.ts";
import { createServer, newPhone, START_MS } from "../../dev/testing/phone.ts";
import { businessOf } from "../../dev/trade/businesses.ts";
import { ownCampaignsOf } from "../../dev/trade/campaigns.ts";
import { listingsOf } from "../../dev/trade/listings.ts";
import { webStorage } from "../platform/browser/webStorage";
import { emptyPhone } from "../platform/testing/emptyPhone";

/**
 * The forms below read this variable when they are called, not when they are defined, so each test
 * sees the server that beforeEach made for it.
 */
let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
// The order counts: the ticket lies in storage before warmUp runs, and the modules are reset
// before storage is imported. The forms a test imports later then share the very storage module
// that was warmed here.
beforeEach(async () => {
  newPhone();
  webStorage().setItem("kv:qv_ticket", "ticket-nui");
  webStorage().setItem("kv:qv_ticket_kind", "mail");
  server = createServer();
  vi.resetModules();
  await (await import("../core/kept/storage")).warmUp();
});

/** One form. Its words begin with a capital and are unlike any in the region. */
interface Form {
  /** Where it goes. */
  path: string;
  /**
   * Gives null or an object without an error when the form takes its words as sent, and otherwise
   * the reason in error.
   */
  send(words: string): Promise<{ error?: string | undefined } | null>;
  /** Where there is a way to give it up. */
  drop?: () => unknown;
  /**
   * Asked when the form is shown again. True means that what was sent before has turned out to be
   * on the server, and the field is then empty; on false the words are still held.
   */
  begin(): Promise<boolean>;
  /** What the field holds. */
  held(): string;
  /**
   * Read straight from the server's world, not through the app, and in the order of sending, since
   * the tests compare whole lists.
   */
  there(): readonly string[];
  /** Somebody else has something to say about it. */
  answer?: (words: string) => Promise<unknown>;
}

const DAY_MS = 86_400_000;
const WORDS = ["Elephants", "Tigers", "Bears", "Geckos"] as const;

/**
 * Each entry loads its module only when called. An import at the top of the file would keep one
 * copy, with its drafts, through all tests, because resetModules touches only later imports.
 */
const forms: Readonly<Record<string, () => Promise<Form>>> = {
  async post() {
    const { compositionOf } = await import("../social/compose/composition");
    const post = compositionOf("user");
    const all = () => postsOf(server.world);
    return {
      path: "/svc/social-post",
      async send(text) {
        post.edit({ text });
        await post.publish();
        // The outcome is taken from the composition's state after publish has ended, not from what
        // publish returns.
        return post.read().problem;
      },
      drop: () => post.edit({ text: "" }),
      begin: post.begin,
      held: () => post.read().text,
      there: () => all().map(({ body }) => body),
      // The post is found by its text at the moment of the call, so it must have reached the
      // server by then.
      answer: (text) =>
        server.as("anton").post("/svc/social-comment", {
          post_id: all().find(({ body }) => body === text)?.id,
          body: "Where?",
        }),
    };
  },
  async comment() {
    const { commentUnder } = await import("../social/feed/commentDrafts");
    const [post] = postsOf(server.world).filter(({ vis }) => vis > 1);
    return field(
      "/svc/social-comment",
      commentUnder(post?.id ?? ""),
      () => post?.comments.map(({ body }) => body) ?? [],
    );
  },
  async remark() {
    const { remarkOn } = await import("../places/events/remark");
    // More than three days ahead, so the event has still not begun when the first test lets a day
    // pass on the server.
    const event = allEvents(server.world).find(({ startsAt }) => startsAt > Date.now() + 3 * DAY_MS);
    return field(
      "/svc/event-talk-post",
      remarkOn(event?.id ?? ""),
      () => event?.talk.map(({ body }) => body) ?? [],
    );
  },
  async event() {
    const { announcementAt } = await import("../places/events/announcement");
    const its = announcementAt("two-moons-bay");
    // Fixed once for the form, because the exact moment also serves as its mark: further down,
    // only events that start at this very millisecond count as announced by it.
    const startsAt = Date.now() + 3 * DAY_MS;
    const event = {
      ...{ poiId: "two-moons-bay", lat: 12.54, lon: 101.93, kind: "sport", descr: null, contact: null },
      ...{ startsAt, endsAt: startsAt + 3_600_000, tz: "Asia/Bangkok", lang: "en", onBehalf: null },
      repeat: { every: "week", count: 2 },
    };
    const all = () => allEvents(server.world).filter(({ startsAt: at }) => at === startsAt);
    return {
      path: "/svc/event-create",
      send(title) {
        its.edit({ ...its.read(), title });
        return its.send({ event: { ...event, title }, isKnown: false });
      },
      drop: its.drop,
      begin: its.begin,
      held: () => its.read().title,
      there: () => all().map(({ title }) => title),
      answer: (words) =>
        server.as("anton").post("/svc/event-rsvp", {
          id: all().find(({ title }) => title === words)?.id,
          state: "going",
        }),
    };
  },
  async listing() {
    const [{ sellFormFor }, { cats }, { pictureEncoder }] = await Promise.all([
      import("../market/sell/sellForm"),
      import("../market/api"),
      import("../platform/pictureEncoder"),
    ]);
    // The uri's own bytes go into the picture, so photos added under different titles differ in
    // content as well.
    vi.spyOn(pictureEncoder, "toJpeg").mockImplementation(async (uri) => ({
      bytes: new Uint8Array([0xff, 0xd8, 0xff, ...new TextEncoder().encode(uri)]),
      width: 4,
      height: 3,
    }));
    const seller = accountBy(server.world, "handle", "nui");
    if (seller) seller.kmTotal = 1000;
    const reply = await cats("en");
    const home = reply.items?.find(({ key }) => key === "home") ?? null;
    // Asked for anew at each use, so that the steps below work on whatever form stands for a new
    // listing now, not on one that may already have been sent.
    const form = () => sellFormFor(null);
    return {
      path: "/svc/mk-create",
      async send(title) {
        // A photo is added only if the form has none. When "Tigers" fails and "Tigers!" follows,
        // the second attempt goes out with the photo of the first.
        if (form().read().values.photos.length === 0) form().addPhotos([{ uri: title, width: 4, height: 3 }]);
        // Sending has to wait until the photo is ready; edit and send come only after its state is
        // "ok".
        await vi.waitFor(() => expect(form().read().values.photos[0]?.state).toBe("ok"));
        const at = { lat: 12.5, lon: 101.9, text: "Pier", isPicked: true };
        form().edit({ cat: "home", title, price: "5", cond: "good", at });
        return form().send(home);
      },
      begin: () => form().begin(),
      held: () => form().read().values.title,
      there: () => [...listingsOf(server.world).values()].map(({ title }) => title),
    };
  },
  async campaign() {
    const { wizardFor } = await import("../ads/cabinet/wizard");
    const wizard = () => wizardFor(null);
    return {
      path: "/svc/adcab-save",
      async send(name) {
        // By the moment at which it begins the server knows a campaign.
        await vi.advanceTimersByTimeAsync(1);
        // Held on to through the whole attempt, so that done and message are read from the same
        // wizard that was finished.
        const its = wizard();
        its.edit({ name, title: "Fish", point: { lat: 12.5, lon: 101.9 } });
        await its.finish(false);
        return its.read().done ? null : { error: its.read().message };
      },
      begin: () => wizard().begin(),
      held: () => wizard().read().form.name,
      there: () => [...ownCampaignsOf(server.world).values()].map(({ latest }) => latest.name ?? ""),
    };
  },
  async vacancy() {
    const { vacancyFormFor } = await import("../business/data/vacancyForm");
    const form = vacancyFormFor(null);
    return {
      path: "/svc/business-vacancy-save",
      send(title) {
        form.edit({ title });
        return form.save();
      },
      begin: form.begin,
      held: () => form.read().values.title,
      // The server's list has the newest first, so it is turned round to match the order of
      // sending. map has made a copy by then, and the server's own list stays as it was.
      there: () =>
        (businessOf(server.world, { id: "u-nui" })?.vacancies ?? []).map(({ title }) => title).reverse(),
    };
  },
};

/** A field that holds only words. */
function field(
  path: string,
  its: {
    edit(text: string): void;
    read(): string;
    send(text: string): Promise<{ error?: string | undefined }>;
    begin(): Promise<boolean>;
  },
  there: Form["there"],
): Form {
  return {
    path,
    // The words are put in the field before they are sent, since the tests look afterwards at
    // whether the field kept or lost them.
    send(text) {
      its.edit(text);
      return its.send(text);
    },
    drop: () => its.edit(""),
    begin: its.begin,
    held: its.read,
    there,
  };
}

/**
 * Waits for work that itself waits for the clock. Time stands still here unless a test moves it,
 * so a plain await on a delayed reply would never end. The clock goes on by a second at a time
 * until the work is done; a failure of the work is passed on to the caller.
 */
async function settled<T>(work: Promise<T>): Promise<T> {
  let isDone = false;
  const result = work.finally(() => {
    isDone = true;
  });
  while (!isDone) await vi.advanceTimersByTimeAsync(1000);
  return result;
}

/** The server does its work, but nothing comes back, and only after a while that is known. */
function unheard({ path, send }: Pick<Form, "path" | "send">, words: string): ReturnType<Form["send"]> {
  // The fault holds for one request only. Whatever the form asks after that gets through.
  server.faults.set(path, { drop: "reply", delayMs: 10_000, times: 1 });
  return settled(send(words));
}

test.each(Object.entries(forms))("%s: there once, as it is wanted, whatever got lost", async (_, open) => {
  const form = await open();
  // The region has posts, events and listings of its own, which are left out here. Comparing
  // beginnings lets "Tigers!" count beside "Tigers".
  const there = () => form.there().filter((words) => WORDS.some((one) => words.startsWith(one)));
  const [elephants, tigers, bears, geckos] = WORDS;

  // Only the reply is lost, or says nothing.
  server.faults.set(form.path, { drop: "reply", times: 1 });
  // A reply lost at once is not reported as an error, in contrast to one that is lost after ten
  // seconds, further down.
  expect((await form.send(elephants))?.error).toBe(undefined);
  expect(there()).toEqual([elephants]);

  // Put in other words, and given up.
  expect((await unheard(form, tigers))?.error).toBeTruthy();
  expect(form.held()).toBe(tigers);
  // "Tigers" did reach the server, though the form was told otherwise. The new wording must take
  // its place: the list has "Tigers!" and no "Tigers" beside it.
  expect((await form.send(`${tigers}!`))?.error).toBe(undefined);
  expect(there()).toEqual([elephants, `${tigers}!`]);
  if (form.drop) {
    await unheard(form, bears);
    // Given up while there is no connection, so the server cannot learn of it yet. Within a minute
    // after the line is back, "Bears" must be gone from there.
    server.net = "down";
    await form.drop();
    server.net = "up";
    await vi.advanceTimersByTimeAsync(60_000);
    expect(there()).toEqual([elephants, `${tigers}!`]);
  }

  // Found out there by who comes back, and the next one beside it. Nobody may announce so many events in a day.
  server.world.passTime(24);
  await unheard(form, bears);
  // This time nothing is given up: asking is enough to find that "Bears" arrived, and the field is
  // emptied. "Geckos" is then an entry of its own and must not replace it.
  expect([await form.begin(), form.held()]).toEqual([true, ""]);
  expect((await form.send(geckos))?.error).toBe(undefined);
  expect(there()).toEqual([elephants, `${tigers}!`, bears, geckos]);
});

test.each(Object.entries(forms))("%s: there once, though the first request comes late", async (_, open) => {
  const form = await open();
  const there = () => form.there().filter((words) => WORDS.some((one) => words.startsWith(one)));
  for (const [first, second] of [
    ["Elephants", "Elephants"],
    ["Tigers", "Bears"],
  ] as const) {
    // Nothing is dropped here, only held up for a minute: the form reports a failure while its
    // request can still arrive.
    server.faults.set(form.path, { delayMs: 60_000, times: 1 });
    expect((await settled(form.send(first)))?.error).toBeTruthy();
    expect((await settled(form.send(second)))?.error).toBe(undefined);
    // Five minutes outlast the delay, so the late request has come in before the next pair is sent
    // and before the list is compared.
    await vi.advanceTimersByTimeAsync(5 * 60_000);
  }
  // The same words sent twice leave one entry. Of "Tigers" and "Bears" only the later wording
  // stays, even though "Tigers" arrives after it.
  expect(there()).toEqual(["Elephants", "Bears"]);
});

test.each(["post", "event"])("%s: what somebody else has answered is never removed", async (name) => {
  const form = await forms[name]?.();
  if (!form) throw new Error(name);
  await unheard(form, "Elephants");
  // Without this answer "Tigers" would replace "Elephants", as in the first test. A comment or a
  // promise to come ties the entry to somebody else, so both must stand.
  await form.answer?.("Elephants");
  await form.send("Tigers");
  expect(form.there()).toEqual(expect.arrayContaining(["Elephants", "Tigers"]));
});

test.each(["post", "comment", "remark"])("%s: what only reads the same is left alone", async (name) => {
  const form = await forms[name]?.();
  if (!form) throw new Error(name);
  const there = () => form.there().filter((words) => words === "Elephants");
  await form.send("Elephants");
  // The server takes the same for a slip within ten minutes.
  await vi.advanceTimersByTimeAsync(11 * 60_000);
  // The second "Elephants" is refused, while the first one from eleven minutes ago still lies
  // there with the same words.
  server.faults.set(form.path, { status: 502, times: 1 });
  expect((await form.send("Elephants"))?.error).toBe("http_502");
  // The older entry must not pass for the one that was refused: begin says false, and the words
  // stay in the field.
  expect([await form.begin(), form.held()]).toEqual([false, "Elephants"]);
  // Giving up the refused one must not remove the older one either. The five minutes leave time
  // for a wrong removal to show.
  await form.drop?.();
  await vi.advanceTimersByTimeAsync(5 * 60_000);
  expect(there()).toHaveLength(1);
  expect((await form.send("Elephants"))?.error).toBe(undefined);
  expect(there()).toHaveLength(2);
});

test("the same words under another post are another comment", async () => {
  const { commentUnder } = await import("../social/feed/commentDrafts");
  const posts = postsOf(server.world).filter(({ vis }) => vis > 1);
  const [one, other] = posts.map(({ id }) => commentUnder(id));
  if (!one || !other) throw new Error("no posts");
  // Under the first post the words never arrive; under the second they do. To the writer both look
  // the same, a "net" error.
  for (const [comment, drop] of [
    [one, "request"],
    [other, "reply"],
  ] as const) {
    server.faults.set("/svc/social-comment", { drop, delayMs: 8000, times: 1 });
    comment.edit("Nice!");
    expect((await settled(comment.send("Nice!"))).error).toBe("net");
  }
  expect((await settled(one.send("Nice!"))).error).toBe(undefined);
  // By now the same words stand under both posts, and the second draft has to recognise its own.
  expect([await other.begin(), other.read()]).toEqual([true, ""]);
});

test("a campaign stays, though an earlier save arrives after the last one", async () => {
  const campaign = await forms["campaign"]?.();
  if (!campaign) throw new Error("no campaign");
  // Sends the same campaign again, with this one request held up for the given time. With 0 it
  // goes straight through.
  const save = async (delayMs: number) => {
    server.faults.set(campaign.path, { delayMs, times: 1 });
    return (await settled(campaign.send("Elephants")))?.error;
  };
  expect(await save(22_000)).toBeTruthy();
  await vi.advanceTimersByTimeAsync(9000);
  expect(await save(22_000)).toBeTruthy();
  expect(await save(0)).toBe(undefined);
  // Long enough for the saves that were held up to come in after the one that succeeded. They must
  // neither add a second campaign nor take the first away.
  await vi.advanceTimersByTimeAsync(5 * 60_000);
  expect(campaign.there()).toEqual(["Elephants"]);
});

test("what is published as a business stands, though it failed under one's own name", async () => {
  const { compositionOf } = await import("../social/compose/composition");
  const [own, its] = [compositionOf("user"), compositionOf("biz")];
  server.faults.set("/svc/social-post", { drop: "request", times: 1 });
  own.edit({ text: "Open today" });
  await own.publish();
  // Emptying the text gives up the user's own post, whose request never arrived. Whatever that
  // sets going must not hit the business's post with the same words, even ten minutes later.
  own.edit({ text: "" });
  await vi.advanceTimersByTimeAsync(30_000);
  its.edit({ text: "Open today" });
  await its.publish(businessOf(server.world, { id: "u-nui" })?.profile.slug);
  await vi.advanceTimersByTimeAsync(10 * 60_000);
  expect(postsOf(server.world).filter(({ body }) => body === "Open today")).toHaveLength(1);
});

// Each row gives what is lost and then what both forms must show: the answer of begin, the error,
// and the words still held. A lost request leaves "Porter" to be sent again; a lost reply counts
// as sent and empties the field.
test.each([
  ["request", [false, "net", "Porter"]],
  ["reply", [true, undefined, ""]],
] as const)("shown anew while it is on its way, and its %s gets lost", async (drop, expected) => {
  const [{ vacancyFormFor }, { remarkOn }] = await Promise.all([
    import("../business/data/vacancyForm"),
    import("../places/events/remark"),
  ]);
  const remark = remarkOn(allEvents(server.world).at(-1)?.id ?? "");
  remark.edit("Porter");
  vacancyFormFor(null).edit({ title: "Porter" });
  for (const path of ["/svc/business-vacancy-save", "/svc/event-talk-post"])
    server.faults.set(path, { drop, delayMs: 7000, times: 1 });
  void remark.send("Porter");
  void vacancyFormFor(null).save();
  // One second into a delay of seven, so both requests are still out when the forms are shown
  // again. Their begin has to wait for the outcome instead of answering at once.
  await vi.advanceTimersByTimeAsync(1000);
  const form = vacancyFormFor(null);
  const [isRemarkOut, isVacancyOut] = await settled(Promise.all([remark.begin(), form.begin()]));
  expect([isRemarkOut, remark.sending.read().refusal?.error, remark.read()]).toEqual(expected);
  const { saveError, values } = form.read();
  expect([isVacancyOut, saveError?.error, values.title]).toEqual(expected);
});

test("a post that was sent again for its author alone is not public", async () => {
  const { compositionOf } = await import("../social/compose/composition");
  const post = compositionOf("user");
  const send = async (text: string) => {
    post.edit({ text, vis: 3 });
    await post.publish();
    return post.read().problem;
  };
  // The post reached the server with vis 3, though its author was told "net".
  expect(await unheard({ path: "/svc/social-post", send }, "Room 12")).toMatchObject({ error: "net" });
  post.edit({ vis: 0 });
  await post.publish();
  const its = postsOf(server.world).filter(({ body }) => body === "Room 12");
  // One element proves two things: the second publish made no second post, and the first is no
  // longer seen as widely as it was sent.
  expect(its.map(({ vis }) => vis)).toEqual([0]);
});
