/*
 * Collects the draft of an event and announces it at one place. The draft lives in the shared
 * announcement source, so controls write through edit and are drawn again from useSource. Sending
 * trims and checks the draft, builds a NewEvent from it and hands that to announcement.send, whose
 * reply decides the text shown. On success the form closes first and then signals eventsChanged;
 * on a refusal it stays open.
 */
import { useState } from "react";
import { SendSaid } from "../../account/signIn/SendSaid";
import { isOwnerAccount } from "../../ads/data/owner";
import { failed } from "../../core/asking/server";
import { mark } from "../../core/featureMarks";
import { lang } from "../../core/language";
import { useSource } from "../../core/screens/useSource";
import { dayName } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import {
  Btn,
  Chip,
  ChipRow,
  Chips,
  Field,
  InSight,
  Labelled,
  Pair,
  type Said,
  StatusLine,
  useBegin,
  type usePress,
} from "../../ui/kit";
import { announcementAt, isSame } from "./announcement";
import { createFailText, type EventInfo, type NewEvent } from "./api";
import { eventsChanged } from "./data/changes";
import { type Draft, timesOf } from "./data/draft";
import { headOf, KINDS, kindLabel } from "./data/kinds";
import { deviceTz, midnightAfter } from "./data/times";

const DAYS_AHEAD = 14;
/**
 * Numeric keys are hours and go back through Number, so "2" becomes hours 2. The key "day" stands
 * for hours === null, which also takes the time field off the form.
 */
const DURATIONS = [
  { key: "1", label: "ev_dur_1" },
  { key: "2", label: "ev_dur_2" },
  { key: "3", label: "ev_dur_3" },
  { key: "day", label: "ev_dur_day" },
] as const;
/**
 * Each key is both the value of every in the draft and the end of a text key, as in ev_rep_week,
 * so a new one needs its text too.
 */
const REPEATS = ["none", "day", "week", "2week"] as const;
const COUNTS = [2, 4, 8];
/**
 * Counted after trimming: " ab " has two characters left and is refused.
 */
const TITLE_LEAST = 3;

interface EventFormProps {
  at: Pick<NewEvent, "poiId" | "lat" | "lon">;
  /** What is announced there already. */
  known: readonly EventInfo[];
  /** Says how it went, also after the form has closed. */
  press: ReturnType<typeof usePress>;
  onClose: () => void;
}

/** Announces an event at a place. */
export function EventForm({ at, known, press: { isBusy, said, run, hush }, onClose }: EventFormProps) {
  // It outlasts a sign-in: what a guest wrote is sent once they may.
  const [announcement] = useState(() => announcementAt(at.poiId ?? `${at.lat},${at.lon}`));
  const draft = useSource(announcement);
  const { isBusy: isSending } = useSource(announcement.sending);
  // Kept in state so that useBegin gets the same function at each render.
  const [onOut] = useState(() => () => {
    hush();
    eventsChanged();
  });
  const begun = useBegin(announcement, onOut);
  // Merges into what the announcement holds now, not into the draft of the last render, so that
  // two edits between renders do not undo each other.
  const edit = (part: Partial<Draft>) => announcement.edit({ ...announcement.read(), ...part });
  const { kind, time, hours, every, count } = draft;

  // The returned text is what run shows. A failed check returns before anything is sent, and the
  // title is checked before the times, so with both wrong only the title is named.
  async function send(): Promise<Said> {
    const { title, descr, contact, onBehalf } = trimmed(draft);
    // Worked out against the clock at the press, since the form may have stood open for a while.
    // The result holds either the time fields of the event or a text key under wrong.
    const times = timesOf(draft, Date.now());
    if (title.length < TITLE_LEAST) return { text: t("ev_err_title"), tone: "danger" };
    if ("wrong" in times) return { text: t(times.wrong), tone: "danger" };
    const event: NewEvent = {
      ...at,
      ...times,
      kind,
      title,
      descr: descr || null,
      contact: contact || null,
      onBehalf: (isOwnerAccount() && onBehalf) || null,
      tz: deviceTz(),
      lang: lang(),
      repeat: every === "none" ? null : { every, count },
    };
    // One event on the known list that isSame accepts is enough to set isKnown.
    const reply = await announcement.send({ event, isKnown: known.some((one) => isSame(one, event)) });
    if (failed(reply)) return { text: createFailText(reply), tone: "danger" };
    const { exists, pending } = reply;
    // An announcement that was there already is not counted as a new one.
    if (!exists) mark("event_create");
    onClose();
    eventsChanged();
    // An event that exists already wins over pending: with both set, the text is ev_exists. It can
    // still be shown after onClose because press belongs to the caller.
    return { text: t(exists ? "ev_exists" : pending ? "ev_sent_pending" : "ev_sent_live"), tone: "good" };
  }

  // Cancelling drops the announcement as well as closing. The drop is not waited for, so the form
  // goes at once.
  const giveUp = () => {
    void announcement.drop();
    onClose();
  };
  // Shared props for the plain text fields: the name picks the draft's property and ends the
  // testID. The limit counts the text as typed, before trimming.
  const field = (name: "title" | "descr" | "contact" | "onBehalf", maxLength: number) => ({
    maxLength,
    value: draft[name],
    onChange: (text: string) => edit({ [name]: text }),
    testID: `event-form-${name}`,
  });
  return (
    <>
      <InSight when={begun !== null}>
        <StatusLine {...(said ? null : begun)} testID="event-form-begun" />
      </InSight>
      <Labelled caption={t("ev_f_kind")}>
        <Chips
          items={KINDS.map(({ key }) => ({ key, label: headOf({ kind: key, title: kindLabel(key) }) }))}
          value={kind}
          onChange={(chosen) => edit({ kind: chosen })}
        />
      </Labelled>
      <Field caption={t("ev_f_title")} placeholder={t("ev_f_title_ph")} {...field("title", 120)} />
      <Labelled caption={t("ev_f_day")}>
        <DayChips day={draft.day} onChange={(day) => edit({ day })} />
      </Labelled>
      <Labelled caption={t("ev_f_dur")}>
        <Chips
          items={DURATIONS.map(({ key, label }) => ({ key, label: t(label) }))}
          value={hours === null ? "day" : String(hours)}
          onChange={(chosen) => edit({ hours: chosen === "day" ? null : Number(chosen) })}
          testID="event-form-hours"
        />
      </Labelled>
      {hours !== null && (
        <Field
          caption={t("ev_f_time")}
          placeholder="19:00"
          // A pure number pad has neither colon nor full stop.
          keyboardType="decimal-pad"
          maxLength={5}
          value={time}
          onChange={(typed) => edit({ time: typed })}
          testID="event-form-time"
        />
      )}
      <Labelled caption={t("ev_f_repeat")}>
        <Chips
          items={REPEATS.map((key) => ({ key, label: t(`ev_rep_${key}`) }))}
          value={every}
          onChange={(chosen) => edit({ every: chosen })}
          testID="event-form-repeat"
        />
      </Labelled>
      {every !== "none" && (
        <Chips
          items={COUNTS.map((n) => ({ key: String(n), label: t("ev_rep_times", { n }) }))}
          value={String(count)}
          onChange={(chosen) => edit({ count: Number(chosen) })}
          testID="event-form-count"
        />
      )}
      <Field multiline caption={t("ev_f_descr")} {...field("descr", 2000)} />
      <Field caption={t("ev_f_contact")} {...field("contact", 200)} />
      {isOwnerAccount() && <Field caption={t("ev_f_behalf")} {...field("onBehalf", 120)} />}
      <Pair>
        <Btn block title={t("cancel")} onPress={giveUp} testID="event-form-cancel" />
        <Btn
          block
          variant="primary"
          title={t("ev_send")}
          disabled={isBusy || isSending}
          onPress={() => void run(send)}
          testID="event-form-send"
        />
      </Pair>
      <SendSaid said={said} onSignedIn={hush} testID="event-form-said" />
    </>
  );
}

/**
 * Applied on sending only, so spaces can be typed freely. An optional field of nothing but spaces
 * becomes empty here and null in the event.
 */
const trimmed = ({ title, descr, contact, onBehalf }: Draft) => ({
  title: title.trim(),
  descr: descr.trim(),
  contact: contact.trim(),
  onBehalf: onBehalf.trim(),
});

/** Today and the days after it. */
function DayChips({ day, onChange }: { day: number | null; onChange: (day: number) => void }) {
  // Taken anew at each render, so a form left open past midnight moves on to the new day. A chosen
  // day that has dropped out of the row then lights no chip, while a day of null lights the first.
  const now = new Date();
  // Offsets run from 0 to 13, so the last chip is 13 days after today.
  const days = Array.from({ length: DAYS_AHEAD }, (_, n) => midnightAfter(now, n).getTime());
  return (
    <ChipRow>
      {days.map((its, n) => (
        <Chip
          key={its}
          on={its === (day ?? days[0])}
          label={dayName(its, now.getTime())}
          onPress={() => onChange(its)}
          testID={`event-form-day-${n}`}
        />
      ))}
    </ChipRow>
  );
}
