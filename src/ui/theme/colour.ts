// Arithmetic on colours written as "#" and six hexadecimal digits.

export const WHITE = "#ffffff";
export const BLACK = "#000000";

type Channels = readonly [red: number, green: number, blue: number];

function channelsOf(colour: string): Channels {
  const digits = colour.replace("#", "");
  const channel = (index: number) => Number.parseInt(digits.slice(index * 2, index * 2 + 2), 16);
  return [channel(0), channel(1), channel(2)];
}

function written(channels: Channels): string {
  const digits = channels.map((value) =>
    Math.min(255, Math.max(0, Math.round(value)))
      .toString(16)
      .padStart(2, "0"),
  );
  return `#${digits.join("")}`;
}

/** `weight` is the share of the first colour, 0 to 1. */
export function mix(a: string, b: string, weight: number): string {
  const [ar, ag, ab] = channelsOf(a);
  const [br, bg, bb] = channelsOf(b);
  const blend = (x: number, y: number) => x * weight + y * (1 - weight);
  return written([blend(ar, br), blend(ag, bg), blend(ab, bb)]);
}

export function withAlpha(colour: string, alpha: number): string {
  return `rgba(${channelsOf(colour).join(",")},${alpha})`;
}

function luminance(colour: string): number {
  const [red, green, blue] = channelsOf(colour).map((value) => {
    const share = value / 255;
    return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  }) as unknown as Channels;
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** The WCAG contrast ratio, 1 to 21. */
export function contrast(a: string, b: string): number {
  const [x, y] = [luminance(a), luminance(b)];
  return (Math.max(x, y) + 0.05) / (Math.min(x, y) + 0.05);
}

const FIT_STEPS = 25;

/**
 * Moves a colour towards white or black, 4 % of the way at a time, until it stands out from every
 * background; in the end it is white or black itself.
 */
export function fitted(
  start: string,
  target: string,
  backgrounds: readonly string[],
  leastContrast: number,
): string {
  // Each candidate is mixed from the start colour: rounding would add up along a chain.
  for (let step = 0; step < FIT_STEPS; step++) {
    const candidate = step === 0 ? start : mix(start, target, 1 - 0.04 * step);
    if (backgrounds.every((background) => contrast(candidate, background) >= leastContrast)) return candidate;
  }
  return target;
}

/** The same hue and saturation at another lightness, 0 to 1. */
export function withLightness(colour: string, lightness: number): string {
  const [red, green, blue] = channelsOf(colour).map((value) => value / 255) as unknown as Channels;
  const most = Math.max(red, green, blue);
  const least = Math.min(red, green, blue);
  const span = most - least;
  const saturation = span === 0 ? 0 : span / (1 - Math.abs(most + least - 1));

  let sixth = 0;
  if (span !== 0) {
    if (most === red) sixth = ((green - blue) / span + 6) % 6;
    else if (most === green) sixth = (blue - red) / span + 2;
    else sixth = (red - green) / span + 4;
  }

  const chroma = (1 - Math.abs(2 * lightness - 1)) * saturation;
  const second = chroma * (1 - Math.abs((sixth % 2) - 1));
  const sectors: readonly Channels[] = [
    [chroma, second, 0],
    [second, chroma, 0],
    [0, chroma, second],
    [0, second, chroma],
    [second, 0, chroma],
    [chroma, 0, second],
  ];
  const [r, g, b] = sectors[Math.floor(sixth)] ?? [0, 0, 0];
  const offset = lightness - chroma / 2;
  return written([(r + offset) * 255, (g + offset) * 255, (b + offset) * 255]);
}

/** A breath of a colour, for the ground under what is written or framed in it. */
export const tint = (colour: string): string => withAlpha(colour, 0.13);
