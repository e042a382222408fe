/*
 * Puts the words for a maneuver together and hands them to the voice queue. The queue gets
 * functions, not finished values: `makeText` builds the sentence when called, and `probe` then
 * reads the state anew, beside the distance and index given at the decision.
 */
import { metresBetween } from "../../core/here/position";
import { sayApp } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { getState, type Maneuver } from "../routeState";
import { manCmd, manDistWord, manRoad } from "./maneuverPhrases";

/**
 * Null stays null, and 0 stays 0.
 */
const rounded = (metres: number | null): number | null => metres && Math.round(metres);

const asNext = (command: string): string =>
  t("man_then", { next: command.charAt(0).toLowerCase() + command.slice(1) });

/** Says what to do next; from afar also in how many metres. `after` follows at once. */
export function sayManeuver(
  maneuver: Maneuver,
  distM: number | null,
  manIdx: number,
  after: readonly Maneuver[],
): void {
  const makeText = (): string => {
    const command = manCmd(maneuver);
    // Without a command the maneuver's own text stands alone, with neither distance nor road.
    const now = command
      ? [distM === null ? null : manDistWord(distM), command, manRoad(maneuver)]
      : [maneuver.text];
    const next = after.map((one) => manCmd(one) ?? one.text).map((words) => words && asNext(words));
    return [...now, ...next].filter(Boolean).join(", ");
  };
  sayApp(makeText, {
    kind: "maneuver",
    probe: () => {
      const { lastFix, manDist, manIdx: manIdxNow } = getState();
      return {
        decided_m: rounded(distM),
        play_m: rounded(manDist),
        play_straight_m: lastFix && rounded(metresBetween(lastFix, maneuver)),
        manIdx,
        manIdxNow,
      };
    },
  });
}
