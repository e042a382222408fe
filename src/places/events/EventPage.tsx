// One event in full: what it is, who comes, what they say, and the way there.
import { useEffect, useState } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { isSomewhere } from "../../core/here/position";
import { createLoader } from "../../core/screens/loaded";
import { t } from "../../i18n/engine";
import { placeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import { DmWriteButton } from "../../social/messages/DmWriteButton";
import {
  Card,
  MenuCard,
  MenuItem,
  ScreenState,
  StatusLine,
  ToggleRow,
  Txt,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { usePalette } from "../../ui/theme";
import { AnswerButtons } from "./AnswerButtons";
import { AnswerSaid } from "./AnswerSaid";
import { card as askCard, type EventCard, type EventInfo, errText } from "./api";
import { onNewerCard, tellNewerCard } from "./data/answers";
import { eventChanges } from "./data/changes";
import { eventHandoff, inviteHandoff, type OpenedEvent } from "./data/opened";
import { toCalendar } from "./data/toCalendar";
import { EventHead } from "./EventHead";
import { EventTalk } from "./EventTalk";
import { People } from "./People";
import { shareEvent } from "./shareEvent";
import { useAnswer } from "./useAnswer";

/**
 * The event comes through eventHandoff, not as a prop. With nothing handed over, the page says
 * that the event is gone.
 */
export function EventPage() {
  const opened = useHandoff(eventHandoff);
  return opened ? <Opened opened={opened} /> : <Gone />;
}

const Gone = () => <ScreenState icon="calendar" text={t("ev_page_gone")} testID="event-gone" />;

/** What is known before the server has answered, if that is enough to show. */
const asKnown = (opened: OpenedEvent): EventInfo | null =>
  opened.startsAt === undefined ? null : (opened as EventInfo);

/**
 * Shows the event in two stages: first what the opening screen handed over, if that has a start
 * time, then the server's card. Answers, talk and people read from the card, so they fill in or
 * appear once it has arrived.
 */
function Opened({ opened }: { opened: OpenedEvent }) {
  const { id } = opened;
  // Made once, with the id of the first render. Another event therefore needs a new mount of this
  // component, not just new props.
  const [page] = useState(() => createLoader<EventCard>({ ask: () => askCard(id) }));
  const { value, error } = useLoaded(page, { changes: eventChanges });
  // Takes over a card that became known elsewhere, but only for this event. What onNewerCard
  // returns serves as the effect's clean-up.
  useEffect(() => onNewerCard((card) => card.event.id === id && page.add(() => card)), [id, page]);
  // Passes on each card this page comes to hold, whether loaded or changed by an answer, so that
  // other subscribers such as the events list can follow.
  useEffect(() => {
    if (value) tellNewerCard(value);
  }, [value]);

  // The server's event wins as soon as there is one.
  const known = value?.event ?? asKnown(opened);
  // Tested before known, so an event the server no longer has disappears even if the opening
  // screen handed over enough to draw it.
  if (error?.error === "not_found") return <Gone />;
  // An error takes the whole page only when there is nothing to show; otherwise it goes to Answers
  // as failure, beside what is known.
  if (!known) {
    return error ? (
      <ScreenState text={errText(error)} onRetry={() => void page.load()} testID="event-waits" />
    ) : (
      <ScreenState busy testID="event-waits" />
    );
  }
  // A list may know what the event's own card does not say.
  const event = { ...known, poster: known.poster ?? opened.poster, distKm: known.distKm ?? opened.distKm };
  // Until the card arrives the event is taken as live and not ended, so inviting and sharing are
  // offered from the first render on.
  const { ended = false, status = "live" } = value?.event ?? {};
  const isOpen = !ended && status === "live";
  return (
    <>
      <EventHead event={event} status={status} isOwn={value?.event.mine} />
      <Answers
        id={id}
        card={value}
        failure={error && errText(error)}
        isOver={ended}
        isCancelled={status === "cancelled"}
        onAnswered={(card) => page.change(() => card)}
        onRefused={() => void page.load()}
      />
      <WaysOn event={event} isOpen={isOpen} isOver={ended || status === "cancelled"} />
      <People title={t("ev_fr_on_page")} people={value?.friends} testID="event-friends" />
      <People title={t("ev_people_title")} people={value?.people} testID="event-people" />
      {value && <EventTalk eventId={id} canWrite={isOpen} />}
      {value && !value.event.mine && (
        <DmWriteButton
          block
          ctxKind="event"
          ctxId={id}
          title={event.title}
          lat={event.lat}
          lon={event.lon}
          testID="event-write"
        />
      )}
    </>
  );
}

interface AnswersProps {
  id: string;
  card: EventCard | null;
  /**
   * Can be set while card is there too, as after a failed reload: the counts then stay and the
   * text stands below them.
   */
  failure: string | null;
  /**
   * Wins over isCancelled: an event that is both shows the text for ended ones, while one that is
   * only cancelled shows neither that text nor the answer buttons.
   */
  isOver: boolean;
  isCancelled: boolean;
  /**
   * Receives the whole card after an answer. The page puts it in place of its own, so the counts
   * move without a reload.
   */
  onAnswered: (card: EventCard) => void;
  onRefused: () => void;
}

/** How many come, and whether the user does. */
function Answers({ id, card, failure, isOver, isCancelled, onAnswered, onRefused }: AnswersProps) {
  const c = usePalette();
  const me = card?.me;
  const { isBusy, said, hush, press, setShown } = useAnswer({ id, me, onAnswered, onRefused });
  const { going = 0, maybe = 0 } = card?.event ?? {};
  return (
    <Card testID="event-page-answers">
      {card || failure ? (
        <Txt weight="700" testID="event-counts">
          {`${t("ev_going_n", { n: going })} · ${t("ev_maybe_n", { n: maybe })}`}
        </Txt>
      ) : (
        <View style={styles.waits}>
          <ActivityIndicator aria-label={t("loading")} color={c.accent} size="small" />
        </View>
      )}
      {isOver ? (
        <Txt dim testID="event-over">
          {t("ev_rsvp_ended")}
        </Txt>
      ) : (
        !isCancelled && (
          // Until the answer so far is known, a press could mean either thing.
          <AnswerButtons me={me} disabled={isBusy || !(card || failure)} onPress={press} />
        )
      )}
      {me && me.state !== "none" && !isOver && !isCancelled && (
        <ToggleRow
          title={t("ev_show_me")}
          note={t("ev_show_me_note")}
          value={me.showMe}
          onChange={setShown}
          testID="event-show-me"
        />
      )}
      {said ? (
        <AnswerSaid said={said} onSignedIn={hush} />
      ) : (
        <StatusLine text={failure} tone="danger" testID="event-said" />
      )}
    </Card>
  );
}

interface WaysOnProps {
  event: EventInfo;
  isOpen: boolean;
  /**
   * Wider than the isOver of Answers: here it also covers a cancelled event.
   */
  isOver: boolean;
}

function WaysOn({ event, isOpen, isOver }: WaysOnProps) {
  const { open } = useNav();
  const { isBusy, run } = usePress();
  const { id, kind, title, poiId, lat, lon } = event;
  // The handoff is set before the screen opens, so that the screen finds it when it first draws.
  // The same order holds for the guests below.
  const toPlace = () => {
    placeHandoff.set({ poiId: poiId ?? null, lat, lon });
    open("place");
  };
  const toGuests = () => {
    inviteHandoff.set({ id, kind, title });
    open("eventinvite");
  };
  // A second press while sharing is under way does nothing.
  const share = () => void (isBusy || run(() => shareEvent(event)));
  // An event that is neither live nor cancelled nor ended can still go into the calendar, but
  // cannot be shared or used to invite people.
  const ways = [
    { isThere: isSomewhere(lat, lon), icon: "map", title: "ev_to_place", id: "place", go: toPlace },
    {
      isThere: !isOver,
      icon: "calendar",
      title: "ev_to_calendar",
      id: "calendar",
      go: () => toCalendar(event),
    },
    { isThere: isOpen, icon: "users", title: "ev_inv_open", id: "invite", go: toGuests },
    { isThere: isOpen, icon: "share", title: "ev_share", id: "share", go: share },
  ] as const;
  // Filtered before drawing so that last falls on the row really at the end: if only the place is
  // left, its index 0 equals 1 - 1.
  const shown = ways.filter(({ isThere }) => isThere);
  return (
    <MenuCard>
      {shown.map((way, n) => (
        <MenuItem
          key={way.id}
          icon={way.icon}
          title={t(way.title)}
          last={n === shown.length - 1}
          onPress={() => void way.go()}
          testID={`event-${way.id}`}
        />
      ))}
    </MenuCard>
  );
}

const styles = StyleSheet.create({ waits: { alignItems: "flex-start" } });
