// What the user just deleted or blocked: no list shows it any more, even if the answer that it holds was given before.
import { useMemo } from "react";
import { createAccountState } from "../../core/accountState";
import { useSource } from "../../core/useSource";
import type { Post } from "./api";

interface Gone {
  posts: ReadonlySet<string>;
  /** Handles. */
  people: ReadonlySet<string>;
}

const gone = createAccountState<Gone>({ posts: new Set(), people: new Set() });

export const hidePost = (id: string): void =>
  gone.set({ ...gone.read(), posts: new Set([...gone.read().posts, id]) });

export function hidePerson(handle: string, isHidden = true): void {
  const others = [...gone.read().people].filter((its) => its !== handle);
  gone.set({ ...gone.read(), people: new Set(isHidden ? [...others, handle] : others) });
}

export const usePosts = (posts: readonly Post[] | null): readonly Post[] | null => {
  const its = useSource(gone);
  return useMemo(
    () => posts?.filter(({ id, handle = "" }) => !its.posts.has(id) && !its.people.has(handle)) ?? null,
    [posts, its],
  );
};
