import { useWindowDimensions } from "react-native";
import { useSource } from "../../../core/screens/useSource";
import { useInsets } from "../../../platform/insets";
import * as layout from "../../root/layout";

const HUD_MIN = 96;
const EXPANDED = 0.42;
/** The buttons, the place and the speed: on a low screen the panel must not end in the middle of a line. */
const LEAST_BODY = 268;

/** The two heights of the driving panel, and the one at which it rests: what lies on it moves with it. */
export function useHud() {
  const handleHeight = useSource(layout, (its) => its.handleHeight);
  const hudPos = useSource(layout, (its) => its.hudPos);
  const collapsed = Math.max(HUD_MIN, handleHeight) + useInsets().bottom;
  const expanded = Math.max(Math.round(EXPANDED * useWindowDimensions().height), collapsed + LEAST_BODY);
  return { collapsed, expanded, height: hudPos > 0 ? expanded : collapsed };
}
