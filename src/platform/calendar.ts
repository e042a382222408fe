import { startActivityAsync } from "expo-intent-launcher";
import type { Calendar } from "./calendar.types";

export const calendar: Calendar = {
  async insert({ title, description, place, startMs, endMs }) {
    await startActivityAsync("android.intent.action.INSERT", {
      data: "content://com.android.calendar/events",
      // The library hands such large numbers over as the whole numbers that a calendar expects.
      extra: { title, description, eventLocation: place, beginTime: startMs, endTime: endMs },
    });
  },
};
