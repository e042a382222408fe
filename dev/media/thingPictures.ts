// Drawings of what people sell, each kind of thing by its outline.
import { chance } from "../region/make/chance.ts";

/**
 * Outlines in a square of 480 units. They take fill and stroke from the group that `thing` puts
 * around them; a fill of "none" leaves bare lines, and the half clear white "#fff8" sets off parts
 * such as windows.
 */
const SHAPES = {
  scooter: `<circle cx="130" cy="340" r="48"/><circle cx="350" cy="340" r="48"/>
    <path d="M130 340h120l50-110h-30M350 340l-60-180h-40M150 250h110l-20 60H120z" fill="none"/>`,
  car: `<path d="M60 320v-60l50-20 50-70h140l60 70 60 20v60z"/><circle cx="140" cy="330" r="38"/>
    <circle cx="340" cy="330" r="38"/><path d="M175 185h55v50h-90zM250 185h45l40 50h-85z" fill="#fff8"/>`,
  home: `<path d="M70 240L240 110l170 130v150H70z"/><path d="M205 290h70v100h-70zM110 260h60v50h-60zM310 260h60v50h-60z" fill="#fff8"/>`,
  phone: `<rect x="160" y="80" width="160" height="310" rx="26"/><rect x="176" y="112" width="128" height="236" fill="#fff8"/>`,
  sofa: `<path d="M80 250a30 30 0 0160 0v50h200v-50a30 30 0 0160 0v100H80z"/><path d="M130 230v-60q0-30 30-30h160q30 0 30 30v60q-20 10-20 50H150q0-40-20-50z" fill="#fff8"/>`,
  board: `<ellipse cx="240" cy="240" rx="52" ry="180" transform="rotate(24 240 240)"/><path d="M170 400L310 80" stroke="#fff8"/>`,
  cot: `<path d="M90 180h20v180H90zM370 140h20v220h-20z"/><path d="M110 300h260v30H110zM140 200v100M180 195v105M220 190v110M260 185v115M300 180v120M340 175v125" fill="none"/>`,
  cat: `<path d="M160 380q-30-150 40-190l-10-70 50 40 50-40-10 70q70 40 40 190z"/><circle cx="215" cy="215" r="9" fill="#fff"/><circle cx="265" cy="215" r="9" fill="#fff"/>`,
} as const;

export type Thing = keyof typeof SHAPES;

const isThing = (word: string): word is Thing => Object.hasOwn(SHAPES, word);

/** "scooter7" is another scooter than "scooter8". */
export function thing(word: string): string {
  const draw = chance(word);
  // Cuts number and size off the end: "sofa3_480x480" becomes "sofa". A kind whose name ended in x
  // or a digit would lose that too and not be found.
  const kind = word.replace(/[\d_x]+$/, "");
  const hue = draw.int(0, 359);
  // Turned by a third to two thirds of the circle, the ink stays apart from the backdrop: hue 300
  // and a turn of 120 give 420, so 60.
  const ink = `hsl(${(hue + draw.int(120, 240)) % 360},55%,38%)`;
  // An unknown kind leaves the group empty, so only backdrop and floor are drawn.
  return `<rect width="480" height="480" fill="hsl(${hue},35%,84%)"/>
    <rect y="${draw.int(330, 370)}" width="480" height="160" fill="hsl(${hue},25%,70%)"/>
    <g fill="${ink}" stroke="${ink}" stroke-width="16" stroke-linecap="round" stroke-linejoin="round">${isThing(kind) ? SHAPES[kind] : ""}</g>`;
}
