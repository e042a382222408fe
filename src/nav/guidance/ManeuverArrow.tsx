/*
 * Draws the next maneuver as one line drawing on a 48 by 48 grid, scaled to the wanted size. The
 * group sets colour and stroke for whatever shape the maneuver selects, and the pennant alone is
 * filled.
 */
import Svg, { Circle, G, Path } from "react-native-svg";
import type { Maneuver } from "../routeState";
import { isRoundabout } from "./maneuverPhrases";

const RIGHT = "M15 44V26Q15 18 23 18H34M29 12L37 18L29 24";
const U_TURN = "M16 44V26Q16 14 26 14Q36 14 36 26V32M30 27L36 34L42 27";
const STRAIGHT = "M24 44V12M15 21L24 12L33 21";
const INTO_CIRCLE_AND_OUT = "M18 44V36M27 27H37M32 22L37.5 27L32 32";
const POLE = "M14 44V6";
const PENNANT = "M14 8H34L29.5 14L34 20H14Z";
/**
 * Maps x to 48 - x and keeps y, so the stem of the right turn moves from 15 to 33.
 */
const MIRRORED = "matrix(-1 0 0 1 48 0)";

/** What to do next as a picture: the turn, a roundabout, or the flag at the destination. */
export function ManeuverArrow({ m, size = 44, color }: { m: Maneuver; size?: number; color: string }) {
  return (
    <Svg width={size} height={size} viewBox="0 0 48 48">
      <G
        stroke={color}
        fill="none"
        strokeLinecap="round"
        strokeLinejoin="round"
        strokeWidth={widthOf(m, size)}
      >
        {drawingOf(m, color)}
      </G>
    </Svg>
  );
}

const isFlag = (m: Maneuver): boolean => m.type === "arrive";
/**
 * At size 44 the flag gets 4 and the arrows 5; small sizes stop at 2 and 3.
 */
const widthOf = (m: Maneuver, size: number): number =>
  isFlag(m) ? Math.max(2, Math.round(size * 0.08)) : Math.max(3, Math.round(size * 0.11));

/**
 * The order decides: a roundabout with "right" still gets the circle. "slight left" and "sharp
 * left" share one arrow, and a missing mod goes straight.
 */
function drawingOf(m: Maneuver, color: string) {
  const mod = (m.mod ?? "").toLowerCase();
  if (isFlag(m)) {
    return (
      <>
        <Path d={POLE} />
        <Path d={PENNANT} fill={color} />
      </>
    );
  }
  if (isRoundabout(m)) {
    return (
      <>
        <Circle cx={18} cy={27} r={9} />
        <Path d={INTO_CIRCLE_AND_OUT} />
      </>
    );
  }
  if (mod.includes("uturn")) return <Path d={U_TURN} />;
  if (mod.includes("left")) return <Path d={RIGHT} transform={MIRRORED} />;
  return <Path d={mod.includes("right") ? RIGHT : STRAIGHT} />;
}
