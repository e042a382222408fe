// The shapes of the icons that the library lacks, in its manner: on a canvas of 24 by 24, outlined in
// the icon's colour with round ends unless a shape says otherwise.
import { Circle, G, Path, Rect } from "react-native-svg";

/**
 * Shapes only: Icon puts them into an Svg that supplies colour, stroke and size, so they cannot
 * stand alone. The elements are made once, on loading, and shared by all icons of that name.
 * Strokes straddle their line, so half of Icon's 1.8 must fit between shape and edge: the bike's
 * left wheel reaches 5.5 - 3.7 = 1.8, with its stroke 0.9, still on the canvas. A filled shape
 * names "currentColor" to get the icon's colour, and keeps the outline too, which makes `stop`
 * 15.8 wide instead of 14, unless it sets `stroke` to "none" as `more` does.
 */
export const drawnGlyphs = {
  bike: (
    <>
      <Circle cx={5.5} cy={16} r={3.7} />
      <Circle cx={18.5} cy={16} r={3.7} />
      <Path d="M5.5 16H11l4-6.5H9.3M8.5 7 11 16M7 7h3M18.5 16l-4-10H17" />
    </>
  ),
  chart: <Path d="M3 20.5h18M7 16.5v-4M12 16.5v-12M17 16.5v-8" />,
  crosshair: (
    <>
      <Circle cx={12} cy={12} r={6.5} />
      <Circle cx={12} cy={12} r={1} />
      <Path d="M12 2v3.5M12 18.5V22M22 12h-3.5M5.5 12H2" />
    </>
  ),
  moneybag: (
    <>
      <Path d="M9 7.5h6c3 2.4 5 5.9 5 9 0 3-1.9 4.5-4.5 4.5h-7C5.9 21 4 19.5 4 16.5c0-3.1 2-6.6 5-9Z" />
      <Path d="M9 7.5 7.3 3.6c1.7.8 3.2-1 4.7 0 1.5-1 3 .8 4.7 0L15 7.5" />
      <Circle cx={12} cy={14.5} r={2.6} />
    </>
  ),
  more: (
    <G fill="currentColor" stroke="none">
      <Circle cx={12} cy={5} r={1.7} />
      <Circle cx={12} cy={12} r={1.7} />
      <Circle cx={12} cy={19} r={1.7} />
    </G>
  ),
  nav: <Path fill="currentColor" d="M12 2 19 21l-7-4-7 4Z" />,
  palette: (
    <>
      <Path d="M12 3a9 9 0 1 0 0 18c1.4 0 2.1-1 1.8-2.2-.5-1.9.5-3.3 2.4-3.3H18c1.9 0 3-1.3 3-3.2C21 7 17 3 12 3Z" />
      <Circle cx={7.6} cy={12} r={0.6} />
      <Circle cx={10} cy={7.7} r={0.6} />
      <Circle cx={15} cy={7.9} r={0.6} />
    </>
  ),
  poll: (
    <>
      <Rect x={3} y={3.5} width={12} height={4} rx={1.5} />
      <Rect x={3} y={10} width={18} height={4} rx={1.5} />
      <Rect x={3} y={16.5} width={8} height={4} rx={1.5} />
    </>
  ),
  rest: <Path d="M5.5 6h13M8.8 6 5.3 19M15.2 6l3.5 13M2 12.5h20" />,
  settings: (
    <>
      <Circle cx={12} cy={12} r={6.7} />
      <Circle cx={12} cy={12} r={2.5} />
      <Path d="M12 5.3V2.7M12 21.3v-2.6M18.7 12h2.6M2.7 12h2.6" />
      <Path d="m16.74 7.26 1.84-1.84M5.42 18.58l1.84-1.84M16.74 16.74l1.84 1.84M5.42 5.42l1.84 1.84" />
    </>
  ),
  sparkles: (
    <>
      <Path d="M9.5 5.5c.8 4.6 2.4 6.2 7 7-4.6.8-6.2 2.4-7 7-.8-4.6-2.4-6.2-7-7 4.6-.8 6.2-2.4 7-7Z" />
      <Path d="M18 2c.4 2.6 1.4 3.6 4 4-2.6.4-3.6 1.4-4 4-.4-2.6-1.4-3.6-4-4 2.6-.4 3.6-1.4 4-4Z" />
    </>
  ),
  // Outlined it would pass for a box to tick.
  stop: <Rect x={5} y={5} width={14} height={14} rx={2.5} fill="currentColor" />,
  ticket: (
    <>
      <Path d="M3 9V7a2 2 0 0 1 2-2h14a2 2 0 0 1 2 2v2a3 3 0 0 0 0 6v2a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2v-2a3 3 0 0 0 0-6Z" />
      {/* Round ends would close the gaps between the dashes. */}
      <Path d="M14 7v10" strokeDasharray={[2, 2]} strokeLinecap="butt" />
    </>
  ),
  wallet: (
    <>
      <Path d="M18.5 8V5.5A1.5 1.5 0 0 0 17 4H5.5a2 2 0 0 0 0 4H19a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2H5.5a2 2 0 0 1-2-2V6" />
      <Circle cx={16.5} cy={14} r={0.9} />
    </>
  ),
} as const;
