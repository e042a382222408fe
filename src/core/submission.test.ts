/*
 * Drives a submission against a map of what the server holds, over a line that each step sets
 * anew, and compares what was kept. Ids count up from 1, so the expected lists show which tries
 * shared an id and which got a fresh one.
 */
import { expect, test, vi } from "vitest";
import { emptyPhone } from "../platform/testing/emptyPhone";
import * as account from "./account";
import type { Reply } from "./server";
import { createSubmission } from "./submission";

emptyPhone();

type Line = "up" | "down" | "reply lost" | "rate_limited";

/** What the server has by id, reached over a line that a test breaks. */
function writing() {
  const kept = new Map<string, string>();
  let line: Line = "up";
  let ids = 0;
  // "reply lost" does the work and yet answers "net", just as "down" does without it;
  // "rate_limited" answers before any work.
  async function ask(work: () => void): Promise<Reply<object>> {
    if (line === "rate_limited") return { error: line };
    if (line !== "down") work();
    return line === "up" ? {} : { error: "net" };
  }
  const its = createSubmission<string, object>({
    newId: () => `id ${++ids}`,
    wordsOf: (words) => words,
    send: (words, id) => ask(() => kept.set(id, words)),
    withdraw: (_words, id) => ask(() => kept.delete(id)),
  });
  // The line is set at once, but `ask` looks at it only when the work runs: await each step before
  // the next.
  const over =
    <Args extends unknown[], Result>(work: (...args: Args) => Result) =>
    (how: Line, ...args: Args): Result => {
      line = how;
      return work(...args);
    };
  return {
    send: over(its.send),
    drop: over(its.drop),
    letStand: its.letStand,
    /** With their ids. */
    kept: () => [...kept].map((one) => one.join(": ")),
    /** Nobody presses anything. */
    async wait(how: Line): Promise<void> {
      line = how;
      await vi.advanceTimersByTimeAsync(10 * 60_000);
    },
  };
}

test("whatever is lost on the way, the server has what was sent last, and once", async () => {
  const { send, kept } = writing();
  await send("reply lost", "Elephants");
  await send("rate_limited", "Elephants");
  // Same words, so still id 1. This success forgets the try, and the next press gets id 2.
  await send("up", "Elephants");
  await send("up", "Elephants");
  expect(kept()).toEqual(["id 1: Elephants", "id 2: Elephants"]);
  await send("reply lost", "Tigers");
  // Tigers may be out, so Bears is not sent until the withdrawal of id 3 gets through.
  for (const line of ["down", "rate_limited"] as const) {
    expect(await send(line, "Bears")).toEqual({ error: line === "down" ? "net" : line });
    expect(kept()).toContain("id 3: Tigers");
  }
  await send("up", "Bears");
  expect(kept().slice(2)).toEqual(["id 4: Bears"]);
});

test("what was given up is taken back as soon as that works, unless it was sent again", async () => {
  const { send, drop, kept, wait } = writing();
  await send("reply lost", "Elephants");
  await drop("down");
  await wait("down");
  expect(kept()).toHaveLength(1);
  await wait("up");
  expect(kept()).toEqual([]);
  await send("reply lost", "Tigers");
  await drop("down");
  // Ends the waiting that the failed drop began, so nothing withdraws id 2 later.
  await send("up", "Tigers");
  await wait("up");
  expect(kept()).toEqual(["id 2: Tigers"]);
});

test("who found it out there clears only the field, but other words still take its place", async () => {
  const { send, drop, letStand, kept } = writing();
  await send("reply lost", "Tigers");
  await letStand((words) => words === "Tigers");
  // `drop` forgets what is shown without withdrawing it; `send` with other words withdraws id 2
  // although that is shown, too.
  await drop("up");
  await send("reply lost", "Bears");
  await letStand(() => true);
  await send("up", "Elephants");
  expect(kept()).toEqual(["id 1: Tigers", "id 3: Elephants"]);
});

test("a guest who had to sign in first can put it in other words as well", async () => {
  const { send, kept } = writing();
  await send("rate_limited", "Elephants");
  account.changed();
  // The refused try cannot be out, so this send takes the account anew, but keeps id 1.
  await send("reply lost", "Elephants");
  expect(await send("up", "Tigers")).toEqual({});
  expect(kept()).toEqual(["id 2: Tigers"]);
});
