import type { Vacancy } from "../api";

/** The server may search more widely than by what a row shows. */
export function matching(all: readonly Vacancy[], query: string): readonly Vacancy[] {
  // Keyboards add a blank behind the words that they complete.
  const words = query.trim().toLowerCase();
  if (!words) return all;
  return all.filter((vacancy) =>
    [vacancy.title, vacancy.city, vacancy.description].some((text) => text?.toLowerCase().includes(words)),
  );
}
