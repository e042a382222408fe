// An event that the user announced, to be cancelled or deleted.
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { t } from "../../i18n/engine";
import { Btn, Card, Pair, showDialog, Txt, usePress } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { eventCancel, eventDelete, type OwnEvent } from "./api";
import { eventsChanged } from "./data/changes";
import { kindLabel } from "./data/kinds";
import { fmtWhen } from "./data/times";
import { EventLines } from "./FromOthers";
import { ownEvents } from "./lists";
import { useStatusColor } from "./useStatusColor";

/**
 * What differs between the two buttons: the call to send, the key of the text for both button and
 * dialog, and `isDone`, which judges by the user's reloaded events whether the call took effect.
 * `isDone` gets undefined when the event is no longer listed.
 */
const ACTIONS = {
  cancel: {
    send: eventCancel,
    title: "ev_cancel",
    // A missing event does not count as cancelled, since undefined is not "cancelled". For
    // deletion it is the other way round: being absent is the proof.
    isDone: (now: OwnEvent | undefined) => now?.status === "cancelled",
  },
  delete: { send: eventDelete, title: "ev_delete", isDone: (now: OwnEvent | undefined) => !now },
} as const;
type Action = (typeof ACTIONS)[keyof typeof ACTIONS];

/** The server may have done it although its reply was lost. */
async function wasDone({ id }: OwnEvent, { isDone }: Action): Promise<boolean> {
  // The list has to be loaded anew before it is read, or the state from before the press would be
  // judged.
  await ownEvents.load();
  const { isFresh, value } = ownEvents.read();
  // Without `isFresh`, a reload that brought no value would pass for a deletion: nothing is found,
  // and `!undefined` is true.
  return isFresh && isDone(value?.find((event) => event.id === id));
}

/** Asks first; of an event that repeats, whether only this date is meant. */
function ask(event: OwnEvent, { title: key }: Action, act: (series: boolean) => void): void {
  const { title, seriesId } = event;
  const cancel = { text: t("cancel"), style: "cancel" } as const;
  // Without a series there is nothing to choose, so `act` gets false and the dialog needs no date.
  if (!seriesId) {
    showDialog(t(key), title, [cancel, { text: t(key), style: "destructive", onPress: () => act(false) }]);
    return;
  }
  // The date stands in the message because both choices count from it: this one alone, or this one
  // and those after it.
  showDialog(t(key), `${title}\n${fmtWhen(event)}`, [
    cancel,
    { text: t("ev_rep_only_this"), onPress: () => act(false) },
    { text: t("ev_rep_this_and_next"), style: "destructive", onPress: () => act(true) },
  ]);
}

export function OwnEventCard({ event }: { event: OwnEvent }) {
  // Without a status there is neither a status line nor a button to cancel; deleting is offered
  // whatever the status.
  const { id, kind, status, modNote } = event;
  const { isBusy, said, run, hush } = usePress();
  const statusColor = useStatusColor(status);
  // Nothing is sent until a choice is made in the dialog. `run` starts only in that callback, so
  // backing out leaves the buttons as they were.
  const press = (action: Action) =>
    ask(
      event,
      action,
      (series) =>
        void run(async () => {
          const reply = await action.send(id, series);
          // The own events are asked for only when the reply failed; a good reply settles it
          // without a second request.
          const isDone = !failed(reply) || (await wasDone(event, action));
          // Told after a failure too, because the server's state may then differ from what is on
          // the screen.
          eventsChanged();
          return isDone ? null : { text: t("ev_err_other"), tone: "danger" };
        }),
    );
  return (
    <Card testID="event-own">
      <EventLines event={event} note={`${kindLabel(kind)} · ${fmtWhen(event)}`}>
        {status && (
          <Txt size={FS.sm} weight="700" color={statusColor} testID="event-own-status">
            {t(`ev_st_${status}`) + (modNote ? ` · ${modNote}` : "")}
          </Txt>
        )}
      </EventLines>
      <Pair>
        {(status === "pending" || status === "live") && (
          <Btn
            block
            title={t("ev_cancel")}
            disabled={isBusy}
            onPress={() => press(ACTIONS.cancel)}
            testID="event-cancel"
          />
        )}
        <Btn
          block
          icon="trash"
          variant="danger"
          title={t("ev_delete")}
          disabled={isBusy}
          onPress={() => press(ACTIONS.delete)}
          testID="event-delete"
        />
      </Pair>
      <SendSaid said={said} onSignedIn={hush} testID="event-own-said" />
    </Card>
  );
}
