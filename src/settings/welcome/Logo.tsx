/*
 * Draws an upward chevron as one SVG stroke. The view box scales it to any size, and thin narrows
 * only the line.
 */
import { Path, Svg } from "react-native-svg";

interface LogoProps {
  size?: number;
  color: string;
  thin?: boolean;
}

/** The app's mark. */
export function Logo({ size = 96, color, thin = false }: LogoProps) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
      <Path
        d="M4.5 17.5 12 7l7.5 10.5"
        fill="none"
        stroke={color}
        strokeWidth={thin ? 2.2 : 3.4}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
