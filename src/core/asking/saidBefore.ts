// Finds among what the server shows something that the user sent without hearing back. People repeat themselves, so the
// words are not enough: the server must have got it at the right time, too.

import { createAccountState } from "../who/accountState";
import { mayBeBetween } from "./serverClock";

/** By the phone's clock. */
export interface Span {
  fromMs: number;
  toMs: number;
}

/** Whether what the server got at that moment, by its own clock, may be what is looked for. Without a moment it is not. */
export type IsThen = (atMs: number | undefined) => boolean;

/** What the user knows to be there, wherever they wrote it. */
const heard = createAccountState<readonly (Span & { words: string })[]>([]);
export const noteHeard = (words: string, span: Span): void =>
  heard.set([...heard.read(), { words, ...span }]);

/** For words that may have arrived in these spans. Those of which the user was told are not looked for. */
export function isFrom(spans: readonly Span[], words: string): IsThen {
  const others = heard.read().filter((one) => one.words === words);
  return (atMs) => {
    const isIn = ({ fromMs, toMs }: Span) => atMs !== undefined && mayBeBetween(atMs, fromMs, toMs);
    return spans.some(isIn) && !others.some(isIn);
  };
}

export interface Words {
  body: string;
  at?: number | undefined;
}

/** The server may have tidied the blanks. */
const plain = (text: string): string => text.replace(/\s+/g, " ").trim();

export const says = ({ body, at }: Words, words: string, isThen: IsThen): boolean =>
  plain(body) === plain(words) && isThen(at);

/** In a conversation, whatever its order. */
export function saidBefore<One extends Words>(
  all: readonly One[],
  isMine: (one: One) => boolean,
  words: string,
  isThen: IsThen,
): { one: One; isAnswered: boolean } | null {
  const one = all.find((its) => isMine(its) && says(its, words, isThen));
  const isLater = ({ at }: One) => at === undefined || at >= (one?.at ?? 0);
  return one ? { one, isAnswered: all.some((other) => !isMine(other) && isLater(other)) } : null;
}
