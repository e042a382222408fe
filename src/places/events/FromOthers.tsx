// Events that others bring to the user's notice.
import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, Card, Pair, Tap, Txt } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { dismissInvite, type EventInfo, type FriendsEvent, type Invitation } from "./api";
import { friendsLine, headOf, personLabel } from "./data/kinds";
import { openEvent } from "./data/opened";
import { whenText } from "./data/times";
import { invitations } from "./lists";

interface EventLinesProps {
  event: EventInfo;
  /** In place of when it takes place. */
  note?: string;
  children?: ReactNode;
}

/** What and when; a touch opens its page. */
export function EventLines({ event, note = whenText(event), children }: EventLinesProps) {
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

export function InvitationCard({ event }: { event: Invitation }) {
  const nav = useNav();
  const { id, from } = event;
  const hide = () => {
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

export const FriendsCard = ({ event }: { event: FriendsEvent }) => (
  <Card testID="event-of-friends">
    <EventLines event={event}>
      <Txt size={FS.sm} weight="700">
        {friendsLine(event)}
      </Txt>
    </EventLines>
  </Card>
);

const styles = StyleSheet.create({ lines: { gap: SP.s1 } });
