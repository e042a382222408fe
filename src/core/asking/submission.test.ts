/*
 * Drives `createSubmission` against a small server kept in memory, over a line that each call sets
 * anew. `writing` builds both: the wrapped calls set the line, every request then passes through
 * `ask`, and the tests read what the server ended up with. Single tests play out one course of
 * events each. At the end `history` draws random steps from a seed, keeps its own account of what
 * must stand and what must go, and compares the two after each step.
 */
import { expect, test, vi } from "vitest";
import { type Chance, chance } from "../../../dev/region/make/chance";
import { networkControls } from "../../platform/network.web";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { KEYS } from "../config";
import * as storage from "../kept/storage";
import * as account from "../who/account";
import * as netState from "./netState";
import type { Reply } from "./server";
import { createSubmission } from "./submission";

emptyPhone();

/**
 * How `ask` plays these out: "up" does the work and answers, "reply lost" does it but reports
 * "net", "late" reports "net" and may do it afterwards, "down" never does it. "busy" and
 * "rate_limited" refuse with `isPassing` and do nothing.
 */
type Line = "up" | "down" | "reply lost" | "late" | "busy" | "rate_limited";

/**
 * One record on the server. Changing and removing go by the object itself, not by its words, so it
 * is reworded in place and never replaced by a copy.
 */
interface Kept {
  words: string;
  by: string;
  isAnswered: boolean;
  atMs: number;
}

/**
 * Somebody writes to a server over a line that a test breaks. The server knows a repeat by its id, and then changes
 * nothing, even when it has removed what came first. Unless it `canChange`, mere words are written: then there may be
 * others that read the same.
 */
function writing({ canChange = false, draw = chance("line") }: { canChange?: boolean; draw?: Chance } = {}) {
  // Nobody has written anything before.
  account.changed();
  let kept: readonly Kept[] = [];
  // By id, and never cleared: a repeat whose record has been removed still finds it here, so it
  // does not come back into `kept`.
  const taken = new Map<string, Kept>();
  let ids = 0;
  const state = { line: "up" as Line | readonly Line[], asked: 0 };
  async function ask<T extends object>(work: () => T, mayBeLate = false): Promise<Reply<T>> {
    state.asked++;
    // A list is drawn from for every request, so a single press may have its sending lost and its
    // look-up answered.
    const line = typeof state.line === "string" ? state.line : draw.pick(state.line);
    if (line === "up") return work() as Reply<T>;
    if (line === "busy" || line === "rate_limited") return { error: line, isPassing: true } as Reply<T>;
    if (line === "reply lost") work();
    // At most 90 seconds, which is within the two minutes (`LATE_MS`) that a submission allows for
    // late arrival. Only sending passes `mayBeLate`; a late look-up, change or removal just fails.
    if (line === "late" && mayBeLate) setTimeout(work, draw.int(1, 90) * 1000);
    return { error: "net" } as Reply<T>;
  }
  const its = createSubmission<string, object, Kept>({
    newId: () => `id ${++ids}`,
    wordsOf: (words) => words,
    ...(canChange ? { fixedOf: () => "" } : { isWords: true }),
    async send(words, id, as, isRepeat) {
      const made = await ask(() => {
        // A repeat gets the first record with its old words. `atMs` is taken when the work runs,
        // so a late request carries its time of arrival.
        const one = taken.get(id) ?? { words, by: as.ticket, isAnswered: false, atMs: Date.now() };
        if (!taken.has(id)) kept = [...kept, one];
        taken.set(id, one);
        return { one };
      }, true);
      // The id still stands for the earlier wording, so a repeat needs a second request to put in
      // the new words. That one meets the line on its own and may fail by itself.
      return canChange && isRepeat && made.error === undefined ? change(made.one, words) : made;
    },
    async find(words, isThen) {
      const reply = await ask(() => ({ all: kept }));
      if (reply.error !== undefined) return reply;
      // Mere words must also fit the time of the try, or an older record that reads the same would
      // be taken for it.
      return reply.all.find((one) => one.words === words && (canChange || isThen(one.atMs))) ?? null;
    },
    change: (one, words) => (canChange ? change(one, words) : {}),
    remove: (one) =>
      ask(() => {
        // Leaving an answered record alone still counts as success, so the caller stops asking for
        // its removal.
        if (!one.isAnswered) kept = kept.filter((other) => other !== one);
        return {};
      }),
  });
  const change = (one: Kept, words: string) =>
    ask(() => {
      if (!kept.includes(one)) return { error: "not_found" };
      one.words = words;
      return {};
    });
  const over =
    <Args extends unknown[], Result>(work: (...args: Args) => Result) =>
    (line: typeof state.line, ...args: Args): Result => {
      // The line stays as set until the next call, so retries that run by timer meet it, too.
      state.line = line;
      return work(...args);
    };
  return {
    state,
    send: over(its.send),
    drop: over(its.drop),
    begin: over(its.begin),
    wait: over((ms: number) => vi.advanceTimersByTimeAsync(ms)),
    sendFromElsewhere(words: string) {
      kept = [...kept, { words, by: "", isAnswered: false, atMs: Date.now() }];
    },
    all: () => kept,
    words: () => kept.map(({ words }) => words),
  };
}

const MINUTES = 60_000;

test.each([false, true])(
  "what got through is there once, as it was sent last (changed in place: %s)",
  async (canChange) => {
    const { state, send, words, wait } = writing({ canChange });
    // Waiting is enough when only the reply was lost.
    state.line = "reply lost";
    expect(await send("reply lost", "Elephants")).toEqual({ error: "net" });
    await send("up", "Elephants");
    expect(words()).toEqual(["Elephants"]);
    await send("reply lost", "Tigers");
    for (const line of ["down", "busy"] as const) {
      // Matched loosely because the refusal of a busy server also carries `isPassing`.
      expect(await send(line, "Bears")).toMatchObject({ error: line === "down" ? "net" : line });
      expect(words()).toEqual(["Elephants", "Tigers"]);
    }
    await send("up", "Bears");
    // Two ways lead here: a record that can be changed turns from "Tigers" into "Bears", while for
    // mere words "Tigers" is removed first and "Bears" is added under a new id.
    expect(words()).toEqual(["Elephants", "Bears"]);
    // It arrives only when its words have changed.
    await send("late", "Lions");
    await send("up", "Geckos");
    await wait("up", 10 * MINUTES);
    expect(words()).toEqual(["Elephants", "Bears", "Geckos"]);
  },
);

test("what was given up is taken back as soon as that works, unless it was sent again or answered", async () => {
  const { send, drop, wait, all, words } = writing();
  await send("reply lost", "Elephants");
  await drop("down");
  // The retries fail as long as the line is down, so the record must still be there.
  await wait("down", 10 * MINUTES);
  expect(words()).toEqual(["Elephants"]);
  await wait("up", 10 * MINUTES);
  expect(words()).toEqual([]);
  await send("late", "Geckos");
  // Nothing is found yet, but the try may still arrive. It stays on the list of unwanted ones and
  // is removed at a later look.
  await drop("up");
  await wait("up", 10 * MINUTES);
  expect(words()).toEqual([]);
  await send("reply lost", "Tigers");
  await drop("reply lost");
  // The look-up in `drop` got no reply, so removal was never asked for. The same words take the
  // try back with its old id, and the server sees a repeat.
  await send("up", "Tigers");
  await wait("up", 10 * MINUTES);
  expect(words()).toEqual(["Tigers"]);
  await send("reply lost", "Bears");
  for (const one of all()) one.isAnswered = true;
  await send("up", "Lions");
  expect(words()).toEqual(["Tigers", "Bears", "Lions"]);
});

test("what only reads the same as a try stands beside it", async () => {
  const { send, begin, drop, wait, words } = writing();
  await send("up", "Yes");
  // Puts the first "Yes" ten seconds before the next try starts, so that its time tells it apart.
  await wait("up", 10_000);
  await send("down", "Yes");
  expect(await begin("up")).toBe(null);
  await drop("up");
  expect(words()).toEqual(["Yes"]);
  await wait("up", 10_000);
  await send("down", "Yes");
  await send("up", "Yes");
  expect(words()).toEqual(["Yes", "Yes"]);
});

test("what never left a phone without a network is not taken for the same from another phone", async () => {
  const { send, sendFromElsewhere, begin, drop, words } = writing();
  networkControls.offline();
  await netState.check();
  // Offline, the try gets no span of time in which it may have arrived. So the "Yes" from
  // elsewhere cannot match it, and `drop` leaves that alone.
  await send("down", "Yes");
  networkControls.online();
  await netState.check();
  sendFromElsewhere("Yes");
  expect(await begin("up")).toBe(null);
  await drop("up");
  expect(words()).toEqual(["Yes"]);
});

test("who comes back is told what is out, and other words stand beside it", async () => {
  const { send, begin, drop, words } = writing({ canChange: true });
  await send("reply lost", "Tigers");
  expect(await begin("up")).toBe("Tigers");
  // `begin` has settled "Tigers" by telling of it, so there is nothing left to give up.
  await drop("up");
  await send("reply lost", "Bears");
  expect(await begin("down")).toBe(null);
  // The user had come back to the field, so other words are the next thing: "Bears" is let go
  // without being removed.
  await send("up", "Elephants");
  await send("down", "Lions");
  expect(await begin("up")).toBe(null);
  expect(words()).toEqual(["Tigers", "Bears", "Elephants"]);
});

test("a server that is busy is asked nothing at once, and an account's tries end with it", async () => {
  const { state, send, drop } = writing();
  await send("rate_limited", "Elephants");
  account.changed();
  await drop("up");
  // The one request is the sending. No look-up follows this refusal, and `drop` finds the try
  // already cleared by the change of account.
  expect(state.asked).toBe(1);
});

test("a press goes out in the name of who pressed, or not at all", async () => {
  await storage.set(KEYS.ticket, "Anton");
  const { send, all } = writing();
  // Not awaited yet: the person is fixed at the press, and the ticket has to change while this is
  // under way.
  const first = send("up", "Tigers");
  // The ticket of somebody else is there a moment before all is theirs.
  await storage.set(KEYS.ticket, "Nok");
  expect(await first).toMatchObject({ one: { by: "Anton" } });
  const second = send("up", "Bears");
  account.changed();
  expect(await second).toEqual({ error: "login_required" });
  expect(all()).toHaveLength(1);
});

/** Whatever somebody does while the line fails. */
async function history(seed: string): Promise<void> {
  const draw = chance(seed);
  const canChange = draw.next() < 0.5;
  const its = writing({ canChange, draw });
  const log: string[] = [];
  const check = (isRight: boolean, what: string) => {
    if (!isRight) throw new Error([`${seed}: ${what}`, ...log, its.words().join()].join("\n"));
  };
  let count = 0;
  let text = "";
  /** What must stay as it is: the user was told that it is out, or has left it there. */
  const standing = new Map<Kept, string>();
  // Notes the record together with its present words, so that a later change in place shows as
  // well as a removal.
  const keep = (words: string) => {
    for (const one of its.all()) if (one.words === words) standing.set(one, words);
  };
  /** Tried without success since the field was last shown anew, and the last of them before that. */
  let [tried, left] = [new Set<string>(), ""];
  const unwanted = new Set<string>();
  const told = (words: string) => {
    check(its.words().includes(words), `${words} is not there`);
    keep(words);
  };
  const giveUp = (except = "") => {
    for (const words of [...tried, left]) if (words && words !== except) unwanted.add(words);
    [tried, left] = [new Set(), ""];
  };

  for (let step = 0; step < 20; step++) {
    const line = draw.pick<Line | readonly Line[]>([
      "up",
      "down",
      ["up", "up", "down", "reply lost", "busy", "late"],
    ]);
    // Forms whose record can be changed have no way to give it up.
    const more = canChange ? [] : ["empty"];
    const what = draw.pick(["press", "press", "press", "write", "come back", "answer", "wait", ...more]);
    if (!text || what === "write") {
      const answered = its.all().flatMap((one) => (one.isAnswered ? one.words : []));
      // Answered words are left out: their record stays, so writing them again would rightly give
      // a second one.
      const again = [...tried, ...unwanted].filter((words) => !answered.includes(words));
      text = again.length > 0 && draw.next() < 0.4 ? draw.pick(again) : `w${++count}`;
    }
    log.push(`${what} ${text} ${line} [${its.words()}]`);
    if (what === "press") {
      // Other words after coming back leave the earlier try where it is, so whatever of it is out
      // now must stay.
      if (left !== text) keep(left);
      left = "";
      const reply = await its.send(line, text);
      unwanted.delete(text);
      // The last one comes last.
      tried.delete(text);
      tried.add(text);
      if (reply.error === undefined) {
        told(text);
        giveUp(text);
        text = "";
      }
    }
    if (what === "empty") {
      giveUp();
      text = "";
      await its.drop(line);
    }
    if (what === "come back") {
      const out = await its.begin(line);
      // A set keeps the order of insertion, so its last entry is the latest try.
      [tried, left] = [new Set(), [...tried].at(-1) ?? left];
      if (out !== null) {
        told(out);
        left = "";
        if (text === out) text = "";
      }
    }
    if (what === "answer" && its.all().length > 0) draw.pick(its.all()).isAnswered = true;
    // 30 seconds may end before a late request arrives; ten minutes outlast both its 90 seconds
    // and the two-minute watch.
    if (what === "wait") await its.wait(line, draw.pick([1000, 30_000, 10 * MINUTES]));
    for (const [one, words] of standing)
      check(its.all().includes(one) && one.words === words, `${words} was changed or removed`);
    // What was given up stays when somebody has answered it, and the same may be written anew.
    const open = its.all().flatMap(({ words, isAnswered }) => (isAnswered ? [] : words));
    check(new Set(open).size === open.length, "something is there twice");
  }
  // What is still open is given up too. Then the line stays up long enough for late requests to
  // arrive and be removed.
  giveUp();
  await its.drop("up");
  await its.wait("up", 30 * MINUTES);
  for (const one of its.all())
    check(!unwanted.has(one.words) || one.isAnswered || standing.has(one), `${one.words} was given up`);
}

test("whatever happens on the line, nothing is lost, doubled, or out against somebody's will", async () => {
  const histories = Number(process.env["HISTORIES"] ?? 2000);
  // The number is the seed: a failure names it, and a larger `HISTORIES` runs the same ones first.
  for (let n = 0; n < histories; n++) await history(`history ${n}`);
});
