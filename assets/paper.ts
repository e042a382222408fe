// The look that the app's drawings share: things cut from coloured paper, lit from the upper left.

/** Each paper from its lit to its dark side, and what is seen of its thickness. */
export const PAPER = {
  indigo: ["#8391ff", "#4353e6", "#2a359f"],
  night: ["#3a4599", "#262f75", "#171d4d"],
  white: ["#ffffff", "#dfe4fb", "#a9b3e6"],
  sun: ["#ffd27a", "#ff9f2e", "#c96d12"],
  mint: ["#8fe3c0", "#35b98a", "#1c7f5d"],
  forest: ["#3f9f80", "#1f6f5c", "#114b40"],
  coral: ["#ff9b8a", "#f4573f", "#ab3220"],
  sand: ["#ffe9c7", "#f6cd96", "#c99a5c"],
  sea: ["#7fd0f2", "#3a8fe0", "#2467b0"],
  road: ["#59619b", "#3a4178", "#232859"],
} as const;
export type Paper = keyof typeof PAPER;

export const stops = (...colours: readonly string[]): string =>
  colours
    .map((colour, index) => `<stop offset="${index / (colours.length - 1)}" stop-color="${colour}"/>`)
    .join("");

/** What a picture's `<defs>` need: `url(#indigo)` and the others. */
export const PAPER_FILLS = Object.entries(PAPER)
  .map(
    ([name, [light, dark]]) =>
      `<linearGradient id="${name}" x2="0.8" y2="1">${stops(light, dark)}</linearGradient>`,
  )
  .join("");

export const fill = (path: string, colour: string): string => `<path d="${path}" fill="${colour}"/>`;
export const line = (path: string, colour: string, width: number, more = ""): string =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;

export const star = (x: number, y: number, r: number): string =>
  `M${Array.from({ length: 10 }, (_, index) => {
    const reach = index % 2 ? r * 0.5 : r;
    const angle = (index * Math.PI) / 5 - Math.PI / 2;
    return `${(x + reach * Math.cos(angle)).toFixed(2)} ${(y + reach * Math.sin(angle)).toFixed(2)}`;
  }).join("L")}Z`;
