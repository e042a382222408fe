// What kinds of event there are, and what is said of every event alike.
import { type TextKey, t } from "../../../i18n/engine";
import type { FriendsEvent } from "../api";

/** In the order in which they are offered; the last one also stands for what a newer server adds. */
export const KINDS = [
  { key: "breakfast", emoji: "☕" },
  { key: "meetup", emoji: "🤝" },
  { key: "lecture", emoji: "🎤" },
  { key: "party", emoji: "🎉" },
  { key: "fair", emoji: "🛍️" },
  { key: "sport", emoji: "⚽" },
  { key: "other", emoji: "📅" },
] as const;

const kindOf = (key: string) => KINDS.find((kind) => kind.key === key) ?? KINDS[6];
export const kindLabel = (key: string): string => t(`ev_kind_${kindOf(key).key}`);
export const kindEmoji = (key: string): string => kindOf(key).emoji;

export const headOf = ({ kind, title }: { kind: string; title: string }): string =>
  `${kindEmoji(kind)} ${title}`.trim();

const REPEATS = new Map<unknown, TextKey>([
  ["day", "ev_rep_is_day"],
  ["week", "ev_rep_is_week"],
  ["2week", "ev_rep_is_2week"],
]);
export function repeatLabel(step: string | null | undefined): string {
  const key = REPEATS.get(step);
  return key ? t(key) : "";
}

/** Who of those whom the user follows goes: "@nui, @anton and 3 more". */
export function friendsLine({
  friends = [],
  friendsN = 0,
}: Pick<FriendsEvent, "friends" | "friendsN">): string {
  const named = friends.map(({ handle }) => `@${handle}`).join(", ");
  const others = friendsN - friends.length;
  return others > 0 ? `${named} ${t("ev_fr_more", { n: others })}`.trim() : named;
}

/** "Nui @nui" */
export const personLabel = ({ name, handle }: { name?: string | undefined; handle: string }): string =>
  name ? `${name} @${handle}` : `@${handle}`;
