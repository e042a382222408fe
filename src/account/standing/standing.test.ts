/*
 * Checks the rules that turn a capability and a standing into a control, a permission to buy and a
 * text, and then the grouping and the writing of points. The table feeds `stateOf` one case a row,
 * with the points fixed at 100.25.
 */
import { beforeEach, expect, test } from "vitest";
import { setLang } from "../../core/language";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import type { Capability } from "../api";
import { groupsOf, pointsWritten, stateOf } from "./standing";

emptyPhone();
// The second test ends in Russian, and the expected texts are English.
beforeEach(() => setLang("en"));

const cap = (fields: Partial<Capability>) => ({ key: "a", gives: "More", ...fields }) as Capability;
/**
 * Against 100.25 points this price leaves 120.5 - 100.25 = 20.25 short, as the row with `afford:
 * false` expects.
 */
const price = { points: 120.5, hours: 24, afford: true };
/**
 * Used with a price as well, to show that the missing kilometres and reputation go unmentioned
 * once points can buy it.
 */
const left = { manual: undefined, login: true, km: 1200, rep: 3 };

test.each([
  [{ soon: true, earned: true, open: true }, true, "soon", false, "More · yours as soon as it opens"],
  [{ open: true, price }, true, "open", false, "More"],
  [{ price, left }, true, "buy", true, "More · for 24 h"],
  [{ price, left }, false, "buy", false, "More · for 24 h · sign in first"],
  [{ price: { ...price, afford: false } }, true, "buy", false, "More · for 24 h · 20.25 short"],
  [{ left }, false, null, false, "More · sign in first · 1,200 km to go · 3 more reputation"],
  [{ left: { ...left, manual: true } }, true, null, false, "More · granted by the owner"],
  [{ stepName: "Legend" }, true, null, false, "More · step «Legend»"],
] as const)("%j says how to get it", (fields, real, control, canBuy, text) => {
  expect(stateOf(cap(fields), { points: 100.25, real })).toEqual({ control, canBuy, text });
});

test("what everybody has a share of comes first, and points are written as the language does", () => {
  // "a" comes twice, apart from each other, and must end as one group of two.
  const caps = ["a", "ration", "b", "a"].map((group) => cap({ group }));
  expect(groupsOf(caps).map(({ name, caps: its }) => [name, its.length])).toEqual([
    ["ration", 1],
    ["a", 2],
    ["b", 1],
  ]);
  expect(pointsWritten(1234.567)).toBe("1,234.57");
  setLang("ru");
  // Russian parts the thousands with a no-break space, so a plain blank would not match.
  expect(pointsWritten(1234.567)).toBe("1\u00A0234.57");
});
