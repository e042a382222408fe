// The events around the user, and what concerns the user among them. It fills its sheet.
import { useEffect, useMemo } from "react";
import { StyleSheet, View } from "react-native";
import { signedIn } from "../../core/account";
import { useSource } from "../../core/useSource";
import type { TextKey } from "../../i18n/engine";
import { t } from "../../i18n/engine";
import { Card, Heading, List, ScreenState, Seg, Txt, useLoaded } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { type EventRow, errText, type FriendsEvent, type Invitation, type OwnEvent } from "./api";
import { onNewerCard } from "./data/answers";
import { eventChanges } from "./data/changes";
import type { When } from "./data/times";
import { EventCardView } from "./EventCardView";
import { FriendsCard, InvitationCard } from "./FromOthers";
import {
  follow,
  friendsEvents,
  invitations,
  nearby,
  nearbyChanges,
  ownEvents,
  type Scope,
  type Search,
  search,
} from "./lists";
import { OwnEventCard } from "./OwnEventCard";

type Item = { key: string } & (
  | { heading: string }
  | { controls: true }
  | { state: "busy" | "none" | "failed"; text?: string }
  | { note: string }
  | { row: EventRow }
  | { invitation: Invitation }
  | { friends: FriendsEvent }
  | { own: OwnEvent }
);

const keyOf = ({ key }: Item): string => key;
const NONE: readonly never[] = [];

const PLACES = { village: "near", city: "city", country: "country" } as const;
const WINDOWS = { all: "", today: "_today", weekend: "_weekend" } as const;
const emptyKey = ({ scope, when }: Search, hasPosition: boolean): TextKey =>
  `ev_none_${hasPosition ? PLACES[scope] : "any"}${WINDOWS[when]}`;

function draw(item: Item) {
  if ("heading" in item) return <Heading title={item.heading} />;
  if ("controls" in item) return <Controls />;
  if ("row" in item) return <EventCardView row={item.row} />;
  if ("invitation" in item) return <InvitationCard event={item.invitation} />;
  if ("friends" in item) return <FriendsCard event={item.friends} />;
  if ("own" in item) return <OwnEventCard event={item.own} />;
  if ("note" in item) {
    return (
      <Card>
        <Txt size={FS.sm} dim>
          {item.note}
        </Txt>
      </Card>
    );
  }
  if (item.state === "busy") return <ScreenState busy />;
  if (item.state === "none") return <ScreenState icon="calendar" text={item.text} testID="events-none" />;
  return <ScreenState text={item.text} onRetry={() => void nearby.load()} testID="events-failed" />;
}

/** What is there for the chosen place and time; what was found for another choice is not shown for it. */
function useAround(): readonly Item[] {
  const { value, error } = useLoaded(nearby, { eachOpening: true, changes: nearbyChanges });
  const its = useSource(search);
  return useMemo(() => {
    if (value?.search !== its) {
      return [
        error ? { key: "failed", state: "failed", text: errText(error) } : { key: "busy", state: "busy" },
      ];
    }
    const { days, hasPosition } = value;
    const failure: Item[] = error ? [{ key: "failure", note: errText(error) }] : [];
    if (days.length === 0) {
      return [...failure, { key: "none", state: "none", text: t(emptyKey(its, hasPosition)) }];
    }
    return [
      ...failure,
      ...days.flatMap(({ dayKey, dayLabel, rel, items }): Item[] => [
        { key: `day ${dayKey}`, heading: rel ? `${dayLabel} · ${rel}` : dayLabel },
        ...items.map((row) => ({ key: `event ${row.id}`, row })),
      ]),
    ];
  }, [value, error, its]);
}

function useOwn(): readonly Item[] {
  const { value } = useLoaded(ownEvents, { eachOpening: true, changes: eventChanges });
  return useMemo(
    () => [
      { key: "how", note: t("ev_how") },
      { key: "mine", heading: t("ev_mine") },
      ...(value?.length === 0 ? [{ key: "no mine", note: t("ev_mine_none") }] : []),
      ...(value ?? NONE).map((own) => ({ key: `own ${own.id}`, own })),
    ],
    [value],
  );
}

export function EventsScreen() {
  return useSource(signedIn) ? <WithOthers /> : <Events others={NONE} />;
}

/** Invitations, and where others go, are there only for who is signed in. */
function WithOthers() {
  const times = { eachOpening: true, changes: eventChanges };
  const { value: invited } = useLoaded(invitations, times);
  const { value: followed } = useLoaded(friendsEvents, times);
  const others = useMemo((): readonly Item[] => {
    const under = (heading: string, items: readonly Item[]): readonly Item[] =>
      items.length > 0 ? [{ key: heading, heading }, ...items] : NONE;
    return [
      ...under(
        t("ev_inv_in_title"),
        (invited ?? NONE).map((invitation) => ({ key: `invitation ${invitation.id}`, invitation })),
      ),
      ...under(
        t("ev_fr_title"),
        (followed ?? NONE).map((friends) => ({ key: `friends ${friends.id}`, friends })),
      ),
    ];
  }, [invited, followed]);
  return <Events others={others} />;
}

const CONTROLS: Item = { key: "controls", controls: true };

function Events({ others }: { others: readonly Item[] }) {
  const around = useAround();
  const own = useOwn();
  useEffect(() => onNewerCard(follow), []);
  const items = useMemo(() => [...others, CONTROLS, ...around, ...own], [others, around, own]);
  return <List items={items} keyOf={keyOf} renderItem={draw} testID="events" />;
}

const SCOPES: readonly Scope[] = ["village", "city", "country"];
const WHENS: readonly When[] = ["all", "today", "weekend"];

function Controls() {
  const { scope, when } = useSource(search);
  const hasPosition = useSource(nearby, ({ value }) => value?.hasPosition ?? true);
  return (
    <View style={styles.controls}>
      {hasPosition ? (
        <Seg
          items={SCOPES.map((key) => ({ key, label: t(`ev_scope_${key}`) }))}
          value={scope}
          onChange={(its) => search.change({ scope: its })}
          testID="events-scope"
        />
      ) : (
        <Heading title={t("ev_title_nearest")} />
      )}
      <Seg
        items={WHENS.map((key) => ({ key, label: t(`ev_when_${key}`) }))}
        value={when}
        onChange={(its) => search.change({ when: its })}
        testID="events-when"
      />
    </View>
  );
}

const styles = StyleSheet.create({ controls: { gap: SP.s2 } });
