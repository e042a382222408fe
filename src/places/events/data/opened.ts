// What the page of an event, and the sheet that invites people to it, are opened with.
import { handoffSlot } from "../../../navigation/handoff";
import type { ScreenStack } from "../../../navigation/screenStack";
import type { EventInfo, EventRow } from "../api";

/** Its opener may know no more than the id: a notification that was tapped without a network. */
export type OpenedEvent = Pick<EventInfo, "id"> & Partial<EventInfo>;

export const eventHandoff = handoffSlot<OpenedEvent>("eventpage");
export const inviteHandoff = handoffSlot<Pick<EventInfo, "id" | "kind" | "title">>("eventinvite");

export function openEvent(nav: Pick<ScreenStack, "open">, event: OpenedEvent): void {
  eventHandoff.set(event);
  nav.open("eventpage");
}

/** The event of a row in a list of days. */
export function cardToEvent({
  id,
  kind,
  title,
  descr,
  contact,
  lang,
  seriesId,
  repeat,
  poster,
  place,
  when,
}: EventRow): EventInfo {
  const { poiId, lat, lon, distKm } = place;
  const { startsAt, endsAt, tz } = when;
  return {
    ...{ id, kind, title, descr, contact, lang, seriesId, repeat, poster },
    ...{ poiId, lat, lon, distKm },
    ...{ startsAt, endsAt, tz },
    onBehalf: undefined,
  };
}
