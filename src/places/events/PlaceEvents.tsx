// What goes on at a place, and the way to announce something there.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { createLoader } from "../../core/loaded";
import type { LatLon } from "../../core/position";
import { failed } from "../../core/server";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Card, Heading, Link, ScreenState, Tap, Txt, useLoaded } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { type EventInfo, errText, eventsNear } from "./api";
import { eventChanges } from "./data/changes";
import { headOf, kindLabel } from "./data/kinds";
import { openEvent } from "./data/opened";
import { whenText } from "./data/times";

interface PlaceEventsProps extends LatLon {
  poiId: string | null;
}

const ASKED_KM = 1;
const HERE_KM = 0.06;
/** Events that repeat would fill the card. */
const FIRST = 3;

async function eventsAt({ poiId, lat, lon }: PlaceEventsProps) {
  const reply = await eventsNear(lat, lon, ASKED_KM);
  if (failed(reply)) return reply;
  const { items = [] } = reply;
  return items.filter(
    (event) => (poiId && event.poiId === poiId) || (event.distKm !== undefined && event.distKm <= HERE_KM),
  );
}

export function PlaceEvents(place: PlaceEventsProps) {
  const [here] = useState(() => createLoader<readonly EventInfo[]>({ ask: () => eventsAt(place) }));
  const { value, error } = useLoaded(here, { changes: eventChanges });
  const [showsAll, setShowsAll] = useState(false);
  return (
    <Card testID="place-events">
      <Heading title={t("ev_here")} />
      {!value && (error ? <ScreenState text={errText(error)} onRetry={here.load} /> : <ScreenState busy />)}
      {value?.length === 0 && <Txt dim>{t("ev_none_here")}</Txt>}
      {value?.slice(0, showsAll ? value.length : FIRST).map((event) => (
        <EventHere key={event.id} event={event} />
      ))}
      {value && value.length > FIRST && !showsAll && (
        <Link title={t("catalog_more")} onPress={() => setShowsAll(true)} />
      )}
    </Card>
  );
}

function EventHere({ event }: { event: EventInfo }) {
  const nav = useNav();
  const { kind, descr, contact } = event;
  return (
    // Its distance is that from the place.
    <Tap
      onPress={() => openEvent(nav, { ...event, distKm: undefined })}
      style={styles.event}
      testID="event-here"
    >
      <Txt weight="700">{headOf(event)}</Txt>
      <Txt size={FS.sm} dim>
        {`${kindLabel(kind)} · ${whenText(event)}`}
      </Txt>
      {descr ? <Txt numberOfLines={3}>{descr}</Txt> : null}
      {contact ? (
        <Txt size={FS.sm} dim>
          {contact}
        </Txt>
      ) : null}
      <View>
        <Txt size={FS.sm} weight="700">
          {t("ev_open")}
        </Txt>
      </View>
    </Tap>
  );
}

const styles = StyleSheet.create({ event: { gap: SP.s1, paddingVertical: SP.s2 } });
