// What goes on at a place, and the way to announce something there.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import type { LatLon } from "../../core/here/position";
import { createLoader } from "../../core/screens/loaded";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { DmWriteButton } from "../../social/messages/DmWriteButton";
import {
  Btn,
  Card,
  FirstOf,
  Heading,
  InSight,
  ScreenState,
  Sheet,
  StatusLine,
  Txt,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { type EventInfo, errText, eventsNear } from "./api";
import { eventChanges } from "./data/changes";
import { headOf, kindLabel } from "./data/kinds";
import { openEvent } from "./data/opened";
import { fmtWhen } from "./data/times";
import { EventForm } from "./EventForm";

interface PlaceEventsProps extends LatLon {
  poiId: string | null;
}

/**
 * One constant, so the form gets the same empty array at each render until the events are there.
 */
const NONE: readonly EventInfo[] = [];
/**
 * In kilometres, like HERE_KM. The wider circle also brings events that are tied to this place by
 * its id but lie further off than HERE_KM.
 */
const ASKED_KM = 1;
const HERE_KM = 0.06;

/**
 * A refusal is returned as it came, so that the loader can offer it as `error` rather than as an
 * empty list.
 */
async function eventsAt({ poiId, lat, lon }: PlaceEventsProps) {
  const reply = await eventsNear(lat, lon, ASKED_KM);
  if (failed(reply)) return reply;
  const { items = [] } = reply;
  // With `poiId` "a", an event of "a" stays even at 0.4 km; one of another place stays at 0.05 km
  // and goes at 0.07. Without a distance only the id can keep it. The check of `poiId` itself
  // stops a place without an id from matching events that have none either: null would equal null.
  return items.filter(
    (event) => (poiId && event.poiId === poiId) || (event.distKm !== undefined && event.distKm <= HERE_KM),
  );
}

export function PlaceEvents(place: PlaceEventsProps) {
  // The initializer runs once, so the loader and what it has loaded outlast later renders. It also
  // keeps the place of the first render: for another place this component has to be mounted anew,
  // for example under another `key`.
  const [here] = useState(() => createLoader<readonly EventInfo[]>({ ask: () => eventsAt(place) }));
  // The error is looked at only while there is no value, so events already shown are not replaced
  // by a message when a later load fails.
  const { value, error } = useLoaded(here, { changes: eventChanges });
  const [isWriting, setWriting] = useState(false);
  // Held here and not in the form, because what it says is shown on the card once the sheet is
  // closed.
  const press = usePress();
  const close = () => setWriting(false);
  return (
    <Card testID="place-events">
      <Heading title={t("ev_here")} />
      {!value && (error ? <ScreenState text={errText(error)} onRetry={here.load} /> : <ScreenState busy />)}
      {value?.length === 0 && <Txt dim>{t("ev_none_here")}</Txt>}
      {value && (
        // Dates of one that repeats would fill the card.
        <FirstOf
          items={value}
          first={3}
          keyOf={({ id }) => id}
          draw={(event) => <EventHere event={event} />}
        />
      )}
      <Btn
        block
        icon="calendar"
        title={t("ev_add")}
        onPress={() => {
          // Clears what the last announcement left behind, which would otherwise show again when
          // the sheet is closed without sending.
          press.say(null);
          setWriting(true);
        }}
        testID="event-add"
      />
      {!isWriting && press.said && (
        <InSight when>
          <StatusLine {...press.said} testID="event-added" />
        </InSight>
      )}
      <Sheet open={isWriting} title={t("ev_add")} onClose={close}>
        <EventForm at={place} known={value ?? NONE} press={press} onClose={close} />
      </Sheet>
    </Card>
  );
}

/**
 * Shows description and contact right in the card, unlike EventLines, and opens the event by a
 * button instead of a touch anywhere, which leaves the contact free to be selected. Empty texts
 * are left out along with their line.
 */
function EventHere({ event }: { event: EventInfo }) {
  const c = usePalette();
  const nav = useNav();
  const { id, kind, title, lat, lon, descr, contact } = event;
  return (
    <View style={[styles.event, { borderColor: c.line }]} testID="event-here">
      <Txt weight="700">{headOf(event)}</Txt>
      <Txt size={FS.sm} dim>
        {`${kindLabel(kind)} · ${fmtWhen(event)}`}
      </Txt>
      {descr ? <Txt numberOfLines={3}>{descr}</Txt> : null}
      {contact ? (
        <Txt size={FS.sm} dim selectable>
          {contact}
        </Txt>
      ) : null}
      <View style={styles.ways}>
        <Btn
          icon="calendar"
          title={t("ev_open")}
          // Its distance is that from the place.
          onPress={() => openEvent(nav, { ...event, distKm: undefined })}
          testID="event-open"
        />
        <DmWriteButton ctxKind="event" ctxId={id} title={title} lat={lat} lon={lon} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  event: { gap: SP.s1, paddingBottom: SP.s3, borderBottomWidth: StyleSheet.hairlineWidth },
  ways: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2, paddingTop: SP.s1 },
});
