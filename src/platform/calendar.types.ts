export interface CalendarEntry {
  title: string;
  description: string;
  place: string;
  startMs: number;
  endMs: number;
}

export interface Calendar {
  /** Opens the phone's calendar with the entry filled in, for the person to save. Rejects without a calendar. */
  insert(entry: CalendarEntry): Promise<void>;
}
