/*
 * Checks which story cards are chosen from the known and the seen ones, and when a seen card is
 * forgotten.
 */
import { expect, test, vi } from "vitest";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { cardsToShow, markSeen, readSeen } from "./storyCards";

emptyPhone();

const known = { items: [{ id: "a" }, { id: "b" }], seen: { a: 1 }, isFirstRun: false, again: false };

test.each([
  ["those not seen yet", known, "b"],
  ["all of them once more", { ...known, again: true }, "a b"],
  [
    "none where the server has none, not even for somebody new",
    { ...known, items: [], isFirstRun: true },
    "",
  ],
  ["the app's own for somebody new who has no others", { ...known, items: null, isFirstRun: true }, "f1 f2"],
  ["none while no others are known", { ...known, items: null }, ""],
])("shows %s", (_name, its, shown) => {
  // The ids are joined into one string, so a case checks their order as well as the choice.
  expect(
    cardsToShow(its)
      .map(({ id }) => id)
      .join(" "),
  ).toBe(shown);
});

test("what was seen half a year ago counts as new once other cards were seen", async () => {
  await markSeen(["old"]);
  // This is one day more than a seen card is kept. Reading drops nothing; the old entry goes when
  // markSeen next writes, which is why it is still there on the first look.
  vi.advanceTimersByTime(181 * 24 * 3600_000);
  expect(await readSeen()).toHaveProperty("old");
  await markSeen(["a", "b"]);
  expect(Object.keys(await readSeen())).toEqual(["a", "b"]);
});
