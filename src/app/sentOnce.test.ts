// Whatever people write and send, over a line that loses the replies: it is there once, and as they want it.
import { beforeEach, expect, test, vi } from "vitest";
import { allEvents } from "../../dev/events.ts";
import { postsOf } from "../../dev/posts.ts";
import { createServer, newPhone, START_MS } from "../../dev/testing/phone.ts";
import { webStorage } from "../platform/browser/webStorage";
import { emptyPhone } from "../platform/testing/emptyPhone";

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(async () => {
  newPhone();
  webStorage().setItem("kv:qv_ticket", "ticket-nui");
  webStorage().setItem("kv:qv_ticket_kind", "mail");
  server = createServer();
  vi.resetModules();
  await (await import("../core/storage")).warmUp();
});

/** One form. Its words begin with a capital and are unlike any in the region. */
interface Form {
  send(words: string): Promise<{ error?: string | undefined } | null>;
  /** Where there is a way to give it up. */
  drop?: () => unknown;
  begin(): Promise<boolean>;
  /** What the field holds. */
  held(): string;
  there(): readonly string[];
  /** Somebody else has something to say about it. */
  answer?: (words: string) => Promise<unknown>;
}

const DAY_MS = 86_400_000;
const WORDS = ["Elephants", "Tigers", "Bears", "Geckos"] as const;

const forms: Readonly<Record<string, () => Promise<Form>>> = {
  async post() {
    const { compositionOf } = await import("../social/compose/composition");
    const post = compositionOf("user");
    const all = () => postsOf(server.world);
    return {
      async send(text) {
        post.edit({ text });
        await post.publish();
        return post.read().problem;
      },
      drop: () => post.edit({ text: "" }),
      begin: post.begin,
      held: () => post.read().text,
      there: () => all().map(({ body }) => body),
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
    return field(commentUnder(post?.id ?? ""), () => post?.comments.map(({ body }) => body) ?? []);
  },
  async remark() {
    const { remarkOn } = await import("../places/events/remark");
    const event = allEvents(server.world).find(({ startsAt }) => startsAt > Date.now() + 3 * DAY_MS);
    return field(remarkOn(event?.id ?? ""), () => event?.talk.map(({ body }) => body) ?? []);
  },
  async event() {
    const { announcementAt } = await import("../places/events/announcement");
    const its = announcementAt("two-moons-bay");
    const startsAt = Date.now() + 3 * DAY_MS;
    const event = {
      ...{ poiId: "two-moons-bay", lat: 12.54, lon: 101.93, kind: "sport", descr: null, contact: null },
      ...{ startsAt, endsAt: startsAt + 3_600_000, tz: "Asia/Bangkok", lang: "en", onBehalf: null },
      repeat: { every: "week", count: 2 },
    };
    const all = () => allEvents(server.world).filter(({ startsAt: at }) => at === startsAt);
    return {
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
};

/** A field that holds only words. */
function field(
  its: {
    edit(text: string): void;
    read(): string;
    send(text: string): Promise<{ error?: string | undefined }>;
    begin(): Promise<boolean>;
  },
  there: Form["there"],
): Form {
  return {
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

/** The server does its work, but for a while nothing comes back. */
async function unheard<T>(work: () => Promise<T>): Promise<T> {
  server.net = "deaf";
  const result = work();
  await vi.advanceTimersByTimeAsync(100_000);
  server.net = "up";
  return result;
}

test.each(Object.entries(forms))("%s: there once, as it is wanted, whatever got lost", async (_, open) => {
  const form = await open();
  const there = () => form.there().filter((words) => WORDS.some((one) => words.startsWith(one)));
  const [elephants, tigers, bears, geckos] = WORDS;

  // Only the reply is lost, or says nothing.
  server.faults.set("/svc/", { drop: "reply", times: 1 });
  expect((await form.send(elephants))?.error).toBe(undefined);
  expect(there()).toEqual([elephants]);

  // Put in other words, and given up.
  expect(await unheard(() => form.send(tigers))).toMatchObject({ error: "net" });
  expect(form.held()).toBe(tigers);
  expect((await form.send(`${tigers}!`))?.error).toBe(undefined);
  expect(there()).toEqual([elephants, `${tigers}!`]);
  if (form.drop) {
    await unheard(() => form.send(bears));
    server.net = "down";
    await form.drop();
    server.net = "up";
    await vi.advanceTimersByTimeAsync(60_000);
    expect(there()).toEqual([elephants, `${tigers}!`]);
  }

  // Found out there by who comes back, and the next one beside it. Nobody may announce so many events in a day.
  server.world.passTime(24);
  await unheard(() => form.send(bears));
  expect([await form.begin(), form.held()]).toEqual([true, ""]);
  expect((await form.send(geckos))?.error).toBe(undefined);
  expect(there()).toEqual([elephants, `${tigers}!`, bears, geckos]);
});

test.each(["post", "event"])("%s: what somebody else has answered is never removed", async (name) => {
  const form = await forms[name]?.();
  if (!form) throw new Error(name);
  await unheard(() => form.send("Elephants"));
  await form.answer?.("Elephants");
  await form.send("Tigers");
  expect(form.there()).toEqual(expect.arrayContaining(["Elephants", "Tigers"]));
});

test("a post that was sent again for its author alone is not public", async () => {
  const { compositionOf } = await import("../social/compose/composition");
  const post = compositionOf("user");
  post.edit({ text: "Room 12", vis: 3 });
  await unheard(() => post.publish());
  post.edit({ vis: 0 });
  await post.publish();
  const its = postsOf(server.world).filter(({ body }) => body === "Room 12");
  expect(its.map(({ vis }) => vis)).toEqual([0]);
});
