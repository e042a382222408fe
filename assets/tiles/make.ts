// Draws the pictures on the drawer's tiles: npx node assets/tiles/make.ts
//
// Six things on a table, cut from thick card in the colours of the app and lit from the upper left. They lie
// on light tiles by day and on dark ones by night. The tile cuts off 8 points at the right and at the foot.
import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { Resvg } from "@resvg/resvg-js";
import { fill, line, PAPER, PAPER_FILLS, type Paper, star } from "../paper.ts";

/** In points; the sharpest phones have four pixels to a point. */
const SIZE = 78;
const PIXELS = 4 * SIZE;

const THICK = 2.4;

/** A shape cut from card: its side, then its face. */
const cut = (card: Paper, path: string): string =>
  `<path d="${path}" transform="translate(${THICK * 0.45} ${THICK})" fill="${PAPER[card][2]}"/>` +
  `<path d="${path}" fill="url(#${card})"/>`;
const dot = (x: number, y: number, r: number): string =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;
const box = (x: number, y: number, width: number, height: number, r: number): string =>
  `M${x + r} ${y}h${width - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${height - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}` +
  `h${2 * r - width}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - height}a${r} ${r} 0 0 1 ${r} ${-r}Z`;
const turned = (degrees: number, x: number, y: number, content: string): string =>
  `<g transform="rotate(${degrees} ${x} ${y})">${content}</g>`;

const LAND = box(9, 12, 54, 54, 12);

const PICTURES = {
  // Two people talk.
  dm:
    turned(-6, 30, 28, cut("white", `${box(8, 13, 42, 29, 10)}M15 38L26 42 12 51Z`)) +
    turned(-6, 30, 28, line("M18 23.5h22M18 31h13", "#8f9bdc", 3.4)) +
    turned(4, 47, 46, cut("indigo", `${box(24, 31, 44, 30, 10.5)}M60 56l4 12-14-8Z`)) +
    turned(4, 47, 46, fill(dot(36, 46, 3) + dot(46, 46, 3) + dot(56, 46, 3), "#fff")),
  // A picture from the road that somebody likes.
  feed:
    turned(-13, 36, 38, cut("indigo", box(13, 14, 42, 46, 7))) +
    turned(5, 40, 40, cut("white", box(16, 15, 43, 49, 7))) +
    turned(
      5,
      40,
      40,
      fill(box(20, 19, 35, 30, 4), "#bfe0ff") +
        fill(dot(46, 27, 4.2), "#ffb547") +
        fill("M20 45l10-13 8 9 5-5 12 12v-3a4 4 0 0 1-4 4H24a4 4 0 0 1-4-4Z", "#35b98a") +
        line("M22 56.5h15", "#a9b3e6", 3.2),
    ) +
    turned(
      8,
      57,
      57,
      cut(
        "coral",
        "M57 67.5c-9-6-12.5-10-12.5-14.500a6.6 6.6 0 0 1 12.5-3 6.6 6.6 0 0 1 12.5 3c0 4.5-3.5 8.5-12.5 14.500Z",
      ),
    ),
  // A place on the map that is worth a star.
  favlist:
    turned(-8, 38, 52, cut("white", "M9 44l16-7 16 6 16-6v25l-16 7-16-6-16 6Z")) +
    turned(
      -8,
      38,
      52,
      fill("M25 37l16 6v26l-16-6Z", "#c9d1f5") + line("M12 56c8-6 14 4 22-2s12-6 21-8", "#7d8dff", 3),
    ) +
    cut("indigo", "M42 59C31 46 24.5 38 24.5 27.500a17.5 17.5 0 0 1 35 0C59.5 38 53 46 42 59Z") +
    cut("sun", star(42, 27.5, 11.5)),
  // The road, and the car on it as the map shows it.
  tripsbox:
    turned(
      -7,
      38,
      40,
      cut("mint", LAND) +
        `<clipPath id="land"><path d="${LAND}"/></clipPath><g clip-path="url(#land)">${
          line("M17 70C17 46 48 52 46 26", "#1c7f5d", 15) +
          line("M17 70C17 46 48 52 46 26", "#f4f6ff", 11.5) +
          `<g stroke-dasharray="5 5">${line("M17 70C17 46 48 52 46 26", "#8f9bdc", 2)}</g>`
        }</g>`,
    ) +
    cut("white", dot(45, 26, 14)) +
    fill(dot(45, 26, 11.4), "#4f5fef") +
    turned(12, 45, 26, fill("M45 18.5l5.8 13.8-5.8-2.9-5.8 2.9Z", "#fff")),
  // A page about a person, ready to be sent.
  resumebox:
    turned(-12, 36, 40, cut("indigo", box(14, 14, 38, 50, 6))) +
    turned(4, 40, 40, cut("white", box(18, 11, 40, 53, 6))) +
    turned(
      4,
      40,
      40,
      fill(box(23, 16.5, 14, 16, 3.5), "#cfd6fb") +
        fill(`${dot(30, 22.5, 3)}M24.5 32.500a5.5 5.5 0 0 1 11 0Z`, "#4f5fef") +
        line("M42 20h11M42 27h8", "#8f9bdc", 3) +
        line("M24.5 40.500h27M24.5 47.500h27M24.5 54.500h12", "#c3cbf0", 3),
    ) +
    cut("mint", dot(56, 56, 10.5)) +
    line("M51 56.500l3.6 3.6 6.6-7.2", "#fff", 3.4),
  // A shop with its awning out.
  businessbox:
    cut("white", box(14, 30, 48, 34, 4)) +
    fill(box(19, 43, 22, 14, 2.5), "#a9d4ff") +
    fill("M22 57l8-14h6l-8 14Z", "#d3e9ff") +
    fill("M46 64V46a2.5 2.5 0 0 1 2.5-2.500h6A2.5 2.5 0 0 1 57 46v18Z", "#4353e6") +
    fill(dot(49.5, 54, 1.3), "#ffd27a") +
    awning(),
} satisfies Record<string, string>;

function awning(): string {
  const [left, right, top, hem, stripes] = [9, 67, 16, 34, 5];
  const width = (right - left) / stripes;
  const inset = 5;
  return Array.from({ length: stripes }, (_, index) => {
    const x = left + index * width;
    const above = (at: number) => left + inset + ((at - left) * (right - left - 2 * inset)) / (right - left);
    const stripe = `M${above(x)} ${top}H${above(x + width)}L${x + width} ${hem}a${width / 2} ${width / 2} 0 0 1 ${-width} 0Z`;
    return cut(index % 2 ? "white" : "coral", stripe);
  }).join("");
}

for (const [name, content] of Object.entries(PICTURES)) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE} ${SIZE}">
    <defs>${PAPER_FILLS}
      <filter id="shadow" x="-20%" y="-20%" width="140%" height="140%">
        <feDropShadow dx="1.2" dy="3" stdDeviation="2.2" flood-color="#0b1030" flood-opacity="0.3"/>
      </filter>
    </defs>
    <g filter="url(#shadow)">${content}</g>
  </svg>`;
  const picture = new Resvg(svg, { fitTo: { mode: "width", value: PIXELS } }).render();
  writeFileSync(join(import.meta.dirname, `tile_${name}.png`), picture.asPng());
}
