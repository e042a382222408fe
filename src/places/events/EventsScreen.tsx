// The events around the user, and what concerns the user among them. It fills its sheet.
import { useEffect, useMemo } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import type { TextKey } from "../../i18n/engine";
import { t } from "../../i18n/engine";
import { capitalised } from "../../i18n/grammar";
import { Card, Heading, List, ScreenState, Seg, Txt, useLoaded } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { type EventRow, errText, type OwnEvent } from "./api";
import { onNewerCard } from "./data/answers";
import { eventChanges } from "./data/changes";
import type { When } from "./data/times";
import { EventCardView } from "./EventCardView";
import { FromOthers } from "./FromOthers";
import { follow, nearby, nearbyChanges, ownEvents, type Scope, type Search, search } from "./lists";
import { OwnEventCard } from "./OwnEventCard";

/**
 * One row of the flat list. Variants are told apart by which property they have, so a new one
 * needs a property of its own and a branch in draw. Keys carry a prefix because the same event can
 * stand in both parts, as "event 7" and as "own 7".
 */
type Item = { key: string } & (
  | { heading: string }
  | { state: "busy" | "none" | "failed"; text?: string }
  | { note: string }
  | { row: EventRow }
  | { own: OwnEvent }
);

const keyOf = ({ key }: Item): string => key;
/**
 * Typed as never so that it fits a list of any type; stands in while nothing is loaded.
 */
const NONE: readonly never[] = [];

const PLACES = { village: "near", city: "city", country: "country" } as const;
const WINDOWS = { all: "", today: "_today", weekend: "_weekend" } as const;
/**
 * A village search for the weekend gives ev_none_near_weekend, or ev_none_any_weekend without a
 * position, since the scope then has no centre. The window "all" adds nothing, as in ev_none_city.
 */
const emptyKey = ({ scope, when }: Search, hasPosition: boolean): TextKey =>
  `ev_none_${hasPosition ? PLACES[scope] : "any"}${WINDOWS[when]}`;

/**
 * The in tests narrow the type step by step, so after the last of them only the state rows are
 * left.
 */
function draw(item: Item) {
  if ("heading" in item) return <Heading title={item.heading} />;
  if ("row" in item) return <EventCardView row={item.row} />;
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

/**
 * EventsScreen recognises waiting by comparing with this very array, so useAround has to return it
 * as it is and not a copy.
 */
const WAITING: readonly Item[] = [{ key: "busy", state: "busy" }];

/** What is there for the chosen place and time; what was found for another choice is not shown for it. */
function useAround(): readonly Item[] {
  const { value, error } = useLoaded(nearby, { eachOpening: true, changes: nearbyChanges });
  const its = useSource(search);
  return useMemo(() => {
    // A result carries the search it was made for, compared by identity. After a change of scope
    // or time the old result no longer matches, so its rows give way to the busy state or an
    // error. With no result yet the test holds as well.
    if (value?.search !== its) {
      return error ? [{ key: "failed", state: "failed", text: errText(error) }] : WAITING;
    }
    const { days, at } = value;
    // If a reload fails while a matching result is there, the rows stay and the error becomes a
    // note above them.
    const failure: Item[] = error ? [{ key: "failure", note: errText(error) }] : [];
    if (days.length === 0) {
      return [...failure, { key: "none", state: "none", text: t(emptyKey(its, at !== null)) }];
    }
    // Each day becomes a heading followed by its events. A day labelled "12 May" with rel
    // "tomorrow" reads "12 May · tomorrow"; without rel the label stands alone.
    return [
      ...failure,
      ...days.flatMap(({ dayKey, dayLabel, rel, items }): Item[] => [
        { key: `day ${dayKey}`, heading: capitalised(rel ? `${dayLabel} · ${rel}` : dayLabel) },
        ...items.map((row) => ({ key: `event ${row.id}`, row })),
      ]),
    ];
  }, [value, error, its]);
}

/**
 * The note that the user has no events appears only for a loaded, empty list. While value is null,
 * just the explanation and the heading are there.
 */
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
  const around = useAround();
  const own = useOwn();
  const isSignedIn = useSource(signedIn);
  // Cards announced by an open event page reach the lists through follow. Both functions come from
  // modules, so one subscription lasts for the life of the screen.
  useEffect(() => onNewerCard(follow), []);
  // The list keeps its place while rows come and go: what stands below the others must not come before them.
  const isWaiting = around === WAITING;
  // A failed search is not waiting, so the user's own events still follow the error.
  const items = useMemo(() => (isWaiting ? around : [...around, ...own]), [around, own, isWaiting]);
  return (
    <List
      items={items}
      keyOf={keyOf}
      renderItem={draw}
      header={
        <View style={styles.header}>
          {isSignedIn && <FromOthers />}
          <Controls />
        </View>
      }
      testID="events"
    />
  );
}

const SCOPES: readonly Scope[] = ["village", "city", "country"];
const WHENS: readonly When[] = ["all", "today", "weekend"];

function Controls() {
  const { scope, when } = useSource(search);
  // Only a result whose at is null hides the choice of scope. Before any result the selector
  // compares undefined with null and gives true, so the control is there from the start.
  const hasPosition = useSource(nearby, ({ value }) => value?.at !== null);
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

const styles = StyleSheet.create({
  header: { gap: SP.s3, paddingBottom: SP.s3 },
  controls: { gap: SP.s2 },
});
