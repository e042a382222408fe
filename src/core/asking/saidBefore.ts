// Finds among what the server shows something that the user sent without hearing back.

export interface Words {
  body: string;
  at?: number | undefined;
}

/** The server may have tidied the blanks. */
const plain = (text: string): string => text.replace(/\s+/g, " ").trim();

export const says = ({ body, at }: Words, words: string, sinceMs: number): boolean =>
  plain(body) === plain(words) && (at ?? sinceMs) >= sinceMs;

/** In a conversation, the latest last. */
export function saidBefore<One extends Words>(
  all: readonly One[],
  isMine: (one: One) => boolean,
  words: string,
  sinceMs: number,
): { one: One; isAnswered: boolean } | null {
  const at = all.findLastIndex((one) => isMine(one) && says(one, words, sinceMs));
  const [one, ...later] = at < 0 ? [] : all.slice(at);
  return one ? { one, isAnswered: later.some((other) => !isMine(other)) } : null;
}
