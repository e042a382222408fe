/*
 * Drives the story player through time and touches, without a screen. The helper play starts a
 * player and collects what onEnd hears, and its touch and pass move the clock, on which the card's
 * time, the hold and the noted seconds all depend. The tests then compare the position, the cards
 * that count as seen and the rows sent to the server.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { flush } from "../../drive/trip/impressions";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { createStoryPlayer } from "./storyPlayer";

emptyPhone();

const card = (id: string, img?: string) => ({ id, ms: 5000, ...(img && { img }) });
const CARDS = [card("a"), card("b"), card("c")];

/** `its.journal` gives what the server is told of the cards. */
function play(cards = CARDS) {
  const ends: (readonly string[])[] = [];
  const player = createStoryPlayer((seen) => ends.push(seen));
  player.play(cards);
  // A touch goes press, time, release, tap. The order matters: release decides whether the finger
  // held the card, and tap reads that to know whether to turn the page.
  const touch = (ms: number, where: "back" | "on") => {
    player.press();
    vi.advanceTimersByTime(ms);
    player.release();
    player.tap(where);
  };
  // The fake server is set up just before the flush, so its first request carries the rows
  // gathered so far. Fields that are null fall out: a row may be "shown a" or "skip a 1 skip_all".
  const journal = async () => {
    const asked = fakeServer(() => ({ json: { ok: true } }));
    await flush();
    const rows = (asked[0]?.body.rows ?? []) as Record<string, unknown>[];
    return rows.map(({ t, poi, dur, slot }) => [t, poi, dur, slot].filter((it) => it !== null).join(" "));
  };
  return { player, ends, touch, journal, pass: (ms: number) => vi.advanceTimersByTime(ms) };
}

test("cards follow one another in their time, and those that were shown count as seen", async () => {
  const { player, ends, touch, journal, pass } = play();
  pass(5000);
  pass(2000);
  touch(100, "on");
  touch(100, "back");
  // Going back shows b anew with its full time, not with the 3000 ms it had left.
  expect(player.read()).toMatchObject({ position: 1, leftMs: 5000 });
  pass(10_000);
  expect(ends).toEqual([["a", "b", "c"]]);
  pass(60_000);
  expect(ends).toHaveLength(1);
  // Card b was left after 2100 ms, rounded to 2. Turning back from c writes no row of its own, so
  // "shown b" follows "shown c" directly.
  expect(await journal()).toEqual([
    "shown a",
    "done a 5",
    "shown b",
    "skip b 2",
    "shown c",
    "shown b",
    "done b 5",
    "shown c",
    "done c 5",
  ]);
});

test("a finger that stays holds the card, which then stands for the rest of its time", () => {
  const { player, touch, pass } = play();
  pass(4000);
  // The press comes with 1000 ms left, and the minute under the finger does not count. After so
  // long a touch the tap turns no page.
  touch(60_000, "on");
  expect(player.read()).toMatchObject({ position: 0, state: "runs", leftMs: 1000 });
  // There is no card before the first one: it goes on.
  touch(100, "back");
  pass(999);
  expect(player.read().position).toBe(0);
  pass(1);
  expect(player.read().position).toBe(1);
});

test("who skips all has seen all; the back key does that on the first card alone", async () => {
  const { player, ends, journal, pass } = play();
  pass(6000);
  // From the second card the back key leads to the first, which begins again; the second press,
  // 1000 ms later, finds no card before it and skips all.
  player.back();
  expect(player.read().position).toBe(0);
  pass(1000);
  player.back();
  expect(ends).toEqual([["a", "b", "c"]]);
  expect((await journal()).at(-1)).toBe("skip a 1 skip_all");
});

test("a card's time begins with its picture, and without one it is neither waited for long nor seen", async () => {
  const { player, ends, journal, pass } = play([
    card("slow", "/1"),
    card("broken", "/2"),
    card("lost", "/3"),
    card("last"),
  ]);
  pass(4900);
  player.pictureCame();
  pass(4900);
  // By now 9800 ms have passed, but the card has stood for just 4900 of them, as its time began
  // with the picture.
  expect(player.read().position).toBe(0);
  pass(100);
  player.pictureFailed();
  expect(player.read().position).toBe(2);
  // No word comes about this picture, so the card is passed over once its own 5000 ms of waiting
  // are up.
  pass(5000);
  expect(player.read().position).toBe(3);
  pass(5000);
  expect(ends).toEqual([["slow", "last"]]);
  expect(await journal()).toEqual(["shown slow", "done slow 5", "shown last", "done last 5"]);
});

test("the way back leads past a card whose picture did not come", () => {
  const { player, ends } = play([card("first"), card("broken", "/1"), card("last")]);
  player.tap("on");
  player.pictureFailed();
  player.back();
  expect(player.read().position).toBe(0);
  player.back();
  expect(ends).toHaveLength(1);
});

test("other cards that come while it plays take their places, and an end that is passed ends it", () => {
  const { player, ends, pass } = play();
  pass(6000);
  // Card b keeps its id and picture, so it runs on undisturbed and its new length has no effect on
  // this showing.
  player.play([card("a"), { ...card("b"), ms: 9000 }]);
  expect(player.read()).toMatchObject({ position: 1, leftMs: 5000 });
  player.play([card("x"), card("y")]);
  // Card y has a full 5000 ms of its own. The timer of b, which had 4000 ms to go, must not turn
  // the page.
  pass(4999);
  expect(player.read().position).toBe(1);
  player.play([card("x")]);
  // Card x was in the list but never shown, so it does not count as seen.
  expect(ends).toEqual([["a", "b", "y"]]);
});
