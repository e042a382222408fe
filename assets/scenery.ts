// Landscapes cut from coloured paper, layer upon layer, for whoever draws pictures of the road. Each layer
// throws a soft shadow on the one behind it; the light comes from the upper left.

import { fill, line, PAPER, PAPER_FILLS, type Paper } from "./paper.ts";

/** What a picture's `<defs>` need for everything below. */
export const SCENE_DEFS = `${PAPER_FILLS}
  <filter id="lift" x="-20%" y="-20%" width="140%" height="140%">
    <feDropShadow dx="0" dy="-1.2" stdDeviation="2.4" flood-color="#1a1f55" flood-opacity="0.28"/>
  </filter>`;

/** A sheet of paper with that outline, lying on what was drawn before. */
export const sheet = (paper: Paper, path: string): string =>
  `<path d="${path}" fill="url(#${paper})" filter="url(#lift)"/>`;
export const disc = (x: number, y: number, r: number, colour: string, more = ""): string =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}" ${more}/>`;
export const at = (x: number, y: number, scale: number, content: string, degrees = 0): string =>
  `<g transform="translate(${x} ${y}) rotate(${degrees}) scale(${scale})">${content}</g>`;

const wheel = (x: number, r: number): string =>
  disc(x, -r, r, "#20254f") + disc(x, -r, r * 0.56, "#e4e8fb") + disc(x, -r, r * 0.2, "#59619b");

/** Seen from the side, on its way to the right; it stands on 0, and is 128 long. */
export const CAR =
  `<ellipse cx="0" cy="1" rx="66" ry="3.4" fill="#141a45" opacity="0.28"/>` +
  `<path d="M-60-11C-64-14-65-20-63-29C-62-35-58-38-50-39.5C-40-51-30-58-14-58.5H10C24-58.5 34-50 42-40L55-37C62-35.5 65-30 65-22V-14C65-11 63-9.5 60-9.5H-56Z" fill="url(#coral)"/>` +
  fill("M-63-24H64.8C65-19 65-15 65-14C65-11 63-9.5 60-9.5H-56C-62-10-64-17-63-24Z", "#c93d28") +
  fill("M-43-40C-35-48-27-53-14-53.5H-7V-40Z M-2-53.5H9C20-53.5 28-48 34.5-40H-2Z", "#26306e") +
  fill("M-28-49L-17-53.3H-12L-25-40H-34Z M10-53.4L15-53L4-40H-1Z", "#5a67b8") +
  line("M-4.5-38V-15", "#c93d28", 1.4) +
  line("M3-33H10", "#ffd0c6", 2.2) +
  fill("M58-33C61-32.5 63.5-30 64.3-26H57Z", "#fff1c4") +
  fill("M-62.8-31H-58V-25H-63.3Z", "#ffd27a") +
  wheel(-37, 12.5) +
  wheel(38, 12.5);

/** A motorbike with its rider, likewise; 96 long. */
export const MOTO =
  `<ellipse cx="0" cy="1" rx="50" ry="3" fill="#141a45" opacity="0.28"/>` +
  wheel(-32, 15) +
  wheel(34, 15) +
  line("M34-15L24-44", "#59619b", 4.5) +
  line("M-32-15L-6-20", "#59619b", 5) +
  fill("M-12-29H14L17-16C17-12 13-11 8-11H-4C-9-11-12-14-13-19Z", "#3a4178") +
  line("M2-13H-24L-40-19", "#e4e8fb", 4) +
  `<path d="M-44-37C-36-43-22-42-12-36L2-37C6-45 16-47 25-43L27-36C20-27 10-24-4-25L-18-28C-28-28-38-31-44-37Z" fill="url(#coral)"/>` +
  fill("M-46-39C-34-45-18-42-8-37L-12-33C-22-36-36-34-44-36Z", "#20254f") +
  disc(30, -42, 5.4, "#fff1c4") +
  line("M24-46L17-53", "#20254f", 3.4) +
  // The rider leans towards the handlebar.
  line("M-16-42L4-33L-2-17", "#2a359f", 9) +
  line("M-3-15H5", "#20254f", 5.5) +
  `<path d="M-24-43C-24-58-14-70-2-70C6-69 6-60 2-54L-6-40C-12-37-22-38-24-43Z" fill="url(#indigo)"/>` +
  line("M-2-62L6-51L17-53", "#8391ff", 6.5) +
  disc(5, -79, 10.5, "url(#white)") +
  fill("M6-84H15.2C16-80 15-77 13.5-75H7C4-77 4-82 6-84Z", "#26306e");

export const palm = (paper: "mint" | "forest" = "forest"): string => {
  const dark = PAPER[paper][2];
  const leaf = (degrees: number, length: number): string =>
    `<path transform="rotate(${degrees})" d="M0 0C${length * 0.3} ${-length * 0.3} ${length * 0.75} ${-length * 0.22} ${length} ${length * 0.16}C${length * 0.7} ${-length * 0.02} ${length * 0.3} ${length * 0.02} 0 0Z" fill="url(#${paper})"/>`;
  return (
    `<path d="M-2 0C1-20 0-38 7-60L10-59C5-38 6-18 5 0Z" fill="${dark}"/>` +
    at(8.5, -60, 1, [-160, -200, -130, -30, -68, 12, 178].map((d, i) => leaf(d, 25 + (i % 3) * 3)).join(""))
  );
};

/** Seen from behind; it stands on 0, and is 100 wide. */
const CAR_BEHIND =
  `<ellipse cx="0" cy="0" rx="56" ry="6" fill="#141a45" opacity="0.35"/>` +
  fill(
    "M-44-16H-26V2C-26 4-28 5-30 5H-40C-42 5-44 4-44 2Z M26-16H44V2C44 4 42 5 40 5H30C28 5 26 4 26 2Z",
    "#171d4d",
  ) +
  `<path d="M-50-14V-32C-50-40-47-44-42-47L-33-72C-31-77-27-79-22-79H22C27-79 31-77 33-72L42-47C47-44 50-40 50-32V-14C50-10 48-8 44-8H-44C-48-8-50-10-50-14Z" fill="url(#coral)"/>` +
  fill("M-50-22H50V-14C50-10 48-8 44-8H-44C-48-8-50-10-50-14Z", "#c93d28") +
  fill("M-36-48L-28-69C-27-71.5-25-73-22-73H22C25-73 27-71.5 28-69L36-48Z", "#26306e") +
  fill("M-14-73H-4L-18-48H-30Z", "#5a67b8") +
  fill(
    "M-46-38H-32C-30-38-29-37-29-35V-30C-29-28-30-27-32-27H-47C-47-32-47-35-46-38Z M46-38H32C30-38 29-37 29-35V-30C29-28 30-27 32-27H47C47-32 47-35 46-38Z",
    "#ffd27a",
  ) +
  fill("M-15-34H15V-25H-15Z", "#ffffff") +
  line("M-10-29.5H10", "#a9b3e6", 2.4);

/** A road that winds from the viewer to the horizon. */
export interface Way {
  /** Where it ends on the horizon, and where it leaves the picture. */
  far: number;
  near: number;
  /** Its middle and its width, from 0 at the horizon to 1 at the foot. */
  x: (t: number) => number;
  width: (t: number) => number;
}

/** A point of the road: `side` is -0.5 at its left edge and 0.5 at its right one. */
const onWay = ({ far, near, x, width }: Way, t: number, side: number): [x: number, y: number] => [
  x(t) + side * width(t),
  far + (near - far) * t,
];

/** The outline of a part of it, between two places along the road and two across it. */
export function stretch(way: Way, from: number, to: number, left: number, right: number): string {
  const ts = Array.from({ length: 41 }, (_, i) => from + ((to - from) * i) / 40);
  const edge = (side: number) =>
    ts.map((t) =>
      onWay(way, t, side)
        .map((n) => n.toFixed(1))
        .join(" "),
    );
  return `M${[...edge(left), ...edge(right).reverse()].join("L")}Z`;
}

export function winding(way: Way): string {
  // Marks of one length look shorter the farther they are.
  const marks: string[] = [];
  for (let t = 0.03; t < 1; t *= 1.32) marks.push(stretch(way, t, Math.min(1, t * 1.15), -0.022, 0.022));
  return (
    sheet("road", stretch(way, 0, 1, -0.5, 0.5)) +
    fill(stretch(way, 0, 1, -0.47, -0.44) + stretch(way, 0, 1, 0.44, 0.47) + marks.join(""), "#ffffff")
  );
}

/** A car on its lane, the left one, as large as the road is there. */
export function driving(way: Way, t: number): string {
  const [x, y] = onWay(way, t, -0.235);
  return at(x, y, (way.width(t) * 0.34) / 100, CAR_BEHIND);
}

/** A card that points at a place, with something drawn on it; its tip is at 0. */
export const pin = (paper: Paper, content: string): string =>
  `<path d="M0 0C-4-8-24-16-24-38A24 24 0 0 1 24-38C24-16 4-8 0 0Z" fill="url(#${paper})" filter="url(#lift)"/>` +
  disc(0, -38, 17, "#ffffff") +
  at(0, -38, 1, content);
