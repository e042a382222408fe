/*
 * Enters an event in the phone's calendar and, if that throws, opens a calendar file which the
 * server makes for the event's id. A failure of this second way is swallowed too.
 */
import { API_BASE } from "../../../core/config";
import { isSomewhere } from "../../../core/here/position";
import { calendar } from "../../../platform/calendar";
import { links } from "../../../platform/links";
import type { EventInfo } from "../api";

/**
 * The length assumed for an event without an end: a start at 18:00 gives 20:00.
 */
const USUAL_MS = 2 * 3_600_000;

/** Hands the event to the phone's calendar, or to whatever opens a calendar file. */
export async function toCalendar(event: EventInfo): Promise<void> {
  const { id, title, descr, onBehalf, lat, lon, startsAt, endsAt } = event;
  try {
    await calendar.insert({
      title,
      description: [descr, onBehalf].filter(Boolean).join("\n"),
      place: isSomewhere(lat, lon) ? `${lat.toFixed(5)}, ${lon.toFixed(5)}` : "",
      startMs: startsAt,
      endMs: endsAt ?? startsAt + USUAL_MS,
    });
  } catch {
    await links.open(`${API_BASE}/event-ics?id=${encodeURIComponent(id)}`).catch(() => {});
  }
}
