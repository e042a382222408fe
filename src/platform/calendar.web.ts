/*
 * Plays the phone's calendar in a browser: an insert rejects while the exists control is false,
 * and otherwise reports a copy of the entry and shows its title and start in a banner.
 */
import { showBanner } from "./browser/banner";
import { controls, happened } from "./browser/phone";
import type { Calendar } from "./calendar.types";

export const calendarControls = controls("calendar", {
  /** False for a phone without a calendar. */
  exists: true,
});

export const calendar: Calendar = {
  async insert(entry) {
    if (!calendarControls.exists) throw new Error("There is no calendar");
    happened("calendar", { ...entry });
    showBanner({ id: "calendar", title: entry.title, body: new Date(entry.startMs).toString() });
  },
};
