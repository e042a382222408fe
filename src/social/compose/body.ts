// The text of a post, and what the buttons under it add. Lengths count as the server counts them.
export const BODY_MAX = 500;

export const QUICK_EMOJI = ["🚗", "🛣️", "☕", "👍", "🔥", "📍", "🌴", "⛽", "☀️", "🎉", "💬", "❤️"] as const;

/** What does not fit is left out whole, never cut. */
export const withMore = (text: string, more: string): string =>
  text.length + more.length <= BODY_MAX ? text + more : text;

const withLines = (text: string, lines: string): string => withMore(text, `${text && "\n"}${lines}`);

export const withPoll = (text: string): string => withLines(text, "📊 1. \n📊 2. ");
export const withQuote = (text: string): string => withLines(text, "> ");

/** What goes to the server: a place is a line of the text, unless that names it already. */
export function bodyOf(typed: string, placeName = ""): string {
  const text = typed.trim();
  if (!placeName || text.includes(placeName)) return text;
  return `${text}${text && "\n\n"}📍 ${placeName}`;
}
