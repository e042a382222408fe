// Events that others bring to the user's notice.
import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, Card, FirstOf, Heading, Pair, Tap, Txt, useLoaded } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { dismissInvite, type EventInfo, type FriendsEvent, type Invitation } from "./api";
import { eventChanges } from "./data/changes";
import { friendsLine, headOf, personLabel } from "./data/kinds";
import { openEvent } from "./data/opened";
import { fmtWhen } from "./data/times";
import { friendsEvents, invitations } from "./lists";

/**
 * `children` are drawn inside the touchable area, so whatever is passed there opens the event as
 * well. Buttons of their own belong outside, as InvitationCard has them in a Pair below these
 * lines.
 */
interface EventLinesProps {
  event: EventInfo;
  /** In place of when it takes place. */
  note?: string;
  children?: ReactNode;
}

/** What and when; a touch opens its page. */
export function EventLines({ event, note = fmtWhen(event), children }: EventLinesProps) {
  const nav = useNav();
  return (
    <Tap onPress={() => openEvent(nav, event)} style={styles.lines} testID="event-lines">
      <Txt weight="700">{headOf(event)}</Txt>
      <Txt size={FS.sm} dim>
        {note}
      </Txt>
      {children}
    </Tap>
  );
}

/**
 * Answering happens on the event's page: the primary button calls the same openEvent as a touch on
 * the lines. Only the second button changes anything here.
 */
function InvitationCard({ event }: { event: Invitation }) {
  const nav = useNav();
  // `from` may be missing, in which case the line that names the inviter is left out and the card
  // still works.
  const { id, from } = event;
  const hide = () => {
    // The list changes before the server is asked, so the card goes at once instead of after a
    // reply.
    invitations.change((all) => all.filter((its) => its.id !== id));
    void dismissInvite(id);
  };
  return (
    <Card testID="event-invitation">
      <EventLines event={event}>
        {from && (
          <Txt size={FS.sm} weight="700">
            {t("ev_inv_from", { who: personLabel(from) })}
          </Txt>
        )}
      </EventLines>
      <Pair>
        <Btn
          block
          variant="primary"
          title={t("ev_inv_answer")}
          onPress={() => openEvent(nav, event)}
          testID="invitation-answer"
        />
        <Btn block title={t("ev_inv_dismiss")} onPress={hide} testID="invitation-hide" />
      </Pair>
    </Card>
  );
}

const FriendsCard = ({ event }: { event: FriendsEvent }) => (
  <Card testID="event-of-friends">
    <EventLines event={event}>
      <Txt size={FS.sm} weight="700">
        {friendsLine(event)}
      </Txt>
    </EventLines>
  </Card>
);

/**
 * Made once outside the component, so both lists get the same object at every render.
 */
const TIMES = { eachOpening: true, changes: eventChanges };
/** They stand above what people came for. */
const FIRST = 2;
/**
 * The id belongs to a single date. Dates of a series share their `seriesId`, which would give
 * several rows the same key.
 */
const keyOf = ({ id }: EventInfo): string => id;

/** For who is signed in. */
export function FromOthers() {
  // The two lists load independently, and one may stand there while the other is still on its way.
  // Until a value is there, and also when it is empty, its heading is left out with it, so nobody
  // sees a title above nothing.
  const { value: invited } = useLoaded(invitations, TIMES);
  const { value: ofFriends } = useLoaded(friendsEvents, TIMES);
  return (
    <>
      {invited && invited.length > 0 && (
        <>
          <Heading title={t("ev_inv_in_title")} />
          <FirstOf
            items={invited}
            first={FIRST}
            keyOf={keyOf}
            draw={(event) => <InvitationCard event={event} />}
          />
        </>
      )}
      {ofFriends && ofFriends.length > 0 && (
        <>
          <Heading title={t("ev_fr_title")} />
          <FirstOf
            items={ofFriends}
            first={FIRST}
            keyOf={keyOf}
            draw={(event) => <FriendsCard event={event} />}
          />
        </>
      )}
    </>
  );
}

const styles = StyleSheet.create({ lines: { gap: SP.s1 } });
