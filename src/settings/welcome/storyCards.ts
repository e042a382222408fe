// The story cards of the day: which are known, and which were seen.
import * as v from "valibot";
import { recordOf } from "../../core/checked";
import { KEYS } from "../../core/config";
import { stored } from "../../core/kept/stored";
import { caught } from "../../core/navlog/record";
import { t } from "../../i18n/engine";
import { Stories } from "../api";

export type StoryItem = NonNullable<Stories["items"]>[number];

/** The last ones that the server gave. */
export const storyCache = stored<Stories>(
  KEYS.stories,
  Stories,
  {},
  caught("WelcomeScreen.stories.parseCache"),
);

/** From a card's id to when it was last seen. */
export type SeenStories = Readonly<Record<string, number>>;

const SEEN_KEPT_MS = 180 * 24 * 3600_000;
const seen = stored<SeenStories>(KEYS.storiesSeen, recordOf(v.number()), {});
export const readSeen = seen.read;

export async function markSeen(ids: readonly string[]): Promise<void> {
  if (ids.length === 0) return;
  const now = Date.now();
  await seen.change((before) => {
    const recent = Object.entries(before).filter(([, at]) => now - at <= SEEN_KEPT_MS);
    return Object.fromEntries([...recent, ...ids.map((id) => [id, now])]);
  });
}

/** For who opens the app for the first time while nobody else has anything to tell. */
const builtIn = (): StoryItem[] => [
  { id: "f1", icon: "ear", h: t("onb1_h"), t: t("onb1_t") },
  { id: "f2", icon: "star", h: t("onb2_h"), t: t("onb2_t") },
];

interface Known {
  /** Null while no list is known, not even an empty one. */
  items: readonly StoryItem[] | null;
  seen: SeenStories;
  isFirstRun: boolean;
  /** Those seen before, too. */
  again: boolean;
}

export function cardsToShow({ items, seen, isFirstRun, again }: Known): readonly StoryItem[] {
  const all = items ?? (isFirstRun ? builtIn() : []);
  return again ? all : all.filter(({ id }) => !Object.hasOwn(seen, id));
}
