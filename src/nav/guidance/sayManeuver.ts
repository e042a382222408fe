import { metresBetween } from "../../core/position";
import { sayApp } from "../../drive/voice/voiceQueue";
import { getState, type Maneuver } from "../routeState";
import { manCmd, manDistWord, manRoad } from "./maneuverPhrases";

const rounded = (metres: number | null): number | null => metres && Math.round(metres);

/** Says what to do next; from afar also in how many metres. */
export function sayManeuver(maneuver: Maneuver, distM: number | null, manIdx: number): void {
  const makeText = (): string => {
    const command = manCmd(maneuver);
    if (!command) return maneuver.text ?? "";
    const parts = [distM === null ? null : manDistWord(distM), command, manRoad(maneuver)];
    return parts.filter(Boolean).join(", ");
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
