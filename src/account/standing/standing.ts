// How far somebody came with their points, and what that opens for them.

import { failed } from "../../core/asking/server";
import { lang } from "../../core/language";
import { createLoader } from "../../core/screens/loaded";
import { twoDecimals } from "../../core/twoDecimals";
import { gram, t } from "../../i18n/engine";
import { fmtNum } from "../../i18n/numberTexts";
import { type Capability, type Standing, standing } from "../api";

/**
 * A reply without `caps` becomes an error, so the screen offers a retry instead of an empty list.
 * An empty array is accepted: it is truthy.
 */
export const standingNow = createLoader<Standing>({
  async ask() {
    const reply = await standing(lang());
    return failed(reply) || reply.caps ? reply : { error: "bad_json" };
  },
});

/**
 * Rounds to two decimals before the thousands are parted: 1234.567 becomes "1,234.57" in English.
 * Missing points count as 0.
 */
export const pointsWritten = (points = 0): string => fmtNum(twoDecimals(points), gram().thou);

/**
 * Drops false, 0, "" and undefined, which lets callers write `km && ...` without leaving a stray
 * dot.
 */
const joined = (...parts: readonly (string | false | 0 | undefined)[]): string =>
  parts.filter(Boolean).join(" · ");

/** What is still missing for a step or a capability. */
export function lockText(left: Capability["left"], stepName?: string): string {
  const { manual, login, km, rep } = left ?? {};
  // What is granted by hand hides all other conditions, as meeting them would not open it.
  if (manual) return t("standing_manual");
  // The step is named only when no login, kilometres or reputation are listed; with nothing at all
  // the result is "".
  return (
    joined(
      login && t("standing_need_login"),
      km && t("standing_need_km", { km: pointsWritten(km) }),
      rep && t("standing_need_rep", { n: rep }),
    ) || (stepName ? t("standing_need_step", { name: stepName }) : "")
  );
}

/** "buy": for points, if `canBuy`. */
export interface CapState {
  control: "soon" | "open" | "buy" | null;
  canBuy: boolean;
  /** What it gives, and what is to be known of getting it. */
  text: string;
}

/**
 * The first match wins: soon, open, no price, then buy. An open capability with a price is
 * therefore not offered for sale again.
 */
export function stateOf(cap: Capability, { points = 0, real }: Pick<Standing, "points" | "real">): CapState {
  const { soon, earned, open, price, left, stepName, gives } = cap;
  const locked = lockText(left, stepName);
  const state = (control: CapState["control"], text: string, canBuy = false): CapState => ({
    control,
    canBuy,
    text: joined(gives, text),
  });
  if (soon) return state("soon", earned ? t("standing_soon_ready") : locked);
  if (open) return state("open", "");
  if (!price) return state(null, locked);
  // Never below zero, even if the points shown here already cover the price. It feeds only the
  // hint: whether it can be bought rests on `afford`.
  const missing = Math.max(0, (price.points ?? 0) - points);
  // A guest is told to sign in, whatever the points. For the others the shortfall appears only
  // without `afford`; otherwise this is false and `joined` drops it.
  const hint = real
    ? !price.afford && t("standing_short", { n: pointsWritten(missing) })
    : t("standing_need_login");
  return state(
    "buy",
    joined(t("standing_hours", { h: price.hours ?? 0 }), hint),
    Boolean(price.afford && real),
  );
}

/** What everybody has a share of comes first. */
const FIRST = "ration";

/** In the server's order otherwise. */
export function groupsOf(
  caps: readonly Capability[],
): readonly { name: string; caps: readonly Capability[] }[] {
  // A Set keeps the order of first appearance, so "a", "ration", "b", "a" gives a, ration, b, and
  // the next line moves ration to the front. Those without a group share the id "".
  const ids = [...new Set(caps.map(({ group = "" }) => group))];
  const ordered = [...ids.filter((id) => id === FIRST), ...ids.filter((id) => id !== FIRST)];
  return ordered.map((id) => {
    const its = caps.filter(({ group = "" }) => group === id);
    // `its` has at least one entry, as each id was taken from `caps`. An empty group name falls
    // back to the id too.
    return { name: its[0]?.groupName || id, caps: its };
  });
}
