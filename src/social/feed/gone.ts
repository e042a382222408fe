// Whom the user just blocked and what they deleted. Lists that the server gave before that show it no more.
import { useMemo } from "react";
import type { Pages } from "../../core/screens/pages";
import { useSource } from "../../core/screens/useSource";
import { createAccountState } from "../../core/who/accountState";
import type { Post } from "./api";
import { dropAuthor } from "./postPages";

/** Since when, by the post's id or "@" and the handle. */
const gone = createAccountState<ReadonlyMap<string, number>>(new Map());

const take = (what: string, sinceMs: number): void => gone.set(new Map([...gone.read(), [what, sinceMs]]));

/** A post never comes back, but the later pages of a list may still hold it. */
export const takePost = (id: string): void => take(id, Number.POSITIVE_INFINITY);
export function takePerson(handle: string): void {
  take(`@${handle}`, Date.now());
  dropAuthor(handle);
}

/** What is left of a list that came at this time. */
export function useLeft<Item, List extends readonly Item[] | null>(
  items: List,
  atMs: number | null,
  namesOf: (item: Item) => readonly string[],
): List {
  const since = useSource(gone);
  return useMemo(() => {
    const isGone = (name: string) => (since.get(name) ?? 0) >= (atMs ?? 0) && since.has(name);
    return (items?.filter((item) => !namesOf(item).some(isGone)) ?? null) as List;
  }, [items, atMs, since, namesOf]);
}

const ofPost = ({ id, handle = "" }: Post): readonly string[] => [id, `@${handle}`];
export const usePosts = ({ items, atMs }: Pages<Post>) => useLeft(items, atMs, ofPost);
