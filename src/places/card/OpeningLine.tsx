/*
 * Turns parsed opening hours into one coloured line that keeps itself up to date. The component
 * reads the shared minute, so it renders anew as the minute changes, and asks statusAt for the
 * state at that time. `said` then picks the words and the tone without reading a clock itself.
 */
import { minute } from "../../core/screens/minute";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Txt } from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";
import { type HoursStatus, hhmm, type OpeningHours, statusAt } from "../data/openingHours";

type Tone = "good" | "accent" | "danger";

/**
 * The order of the checks matters: after "247" and "open" are handled, what remains is a closed
 * status, the one kind that has opensAt and opensDay.
 */
function said(status: HoursStatus, now: Date): { text: string; tone: Tone } {
  if (status.kind === "247") return { text: t("hours_247"), tone: "good" };
  if (status.kind === "open") {
    const at = { t: hhmm(status.until) };
    if (status.soon) return { text: t("hours_closes_at", at), tone: "accent" };
    return { text: t("hours_open_until", at), tone: "good" };
  }
  // `opensDay` counts days from today: 0 is later today, 1 is tomorrow.
  const { opensAt, opensDay } = status;
  // Compared with null and not by truth, since 0 is a real value for both: midnight and today.
  if (opensAt === null || opensDay === null) return { text: t("hours_closed"), tone: "danger" };
  if (opensDay === 0) return { text: t("hours_opens_at", { t: hhmm(opensAt) }), tone: "danger" };
  // getDay() starts with Sunday as 0, while days_short must list Monday first; adding 6 shifts
  // between them. On a Wednesday (3) with opensDay 2 it is (3 + 6 + 2) % 7 = 4, the fifth entry,
  // Friday. The trim allows spaces after the commas.
  const day = t("days_short").split(",")[(now.getDay() + 6 + opensDay) % 7]?.trim();
  return { text: t("hours_opens_day", { d: day, t: hhmm(opensAt) }), tone: "danger" };
}

/** Whether the place is open now, and until when. */
export function OpeningLine({ hours }: { hours: OpeningHours }) {
  const c = usePalette();
  // The minute counts from the epoch, so times 60_000 it is a Date at the start of that minute.
  const now = new Date(useSource(minute) * 60_000);
  const { text, tone } = said(statusAt(hours, now), now);
  return (
    <Txt size={FS.md} weight="700" color={c[tone]} testID="place-open-now">
      {text}
    </Txt>
  );
}
