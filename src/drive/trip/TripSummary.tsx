/*
 * Shows what a finished trip came to in a popup, where the user can share it, share its medal, say
 * that they have arrived or write a remark about it. The popup is open while sum is not null, and
 * its contents are keyed by the trip, so another trip starts with an empty remark. Sharing and
 * arriving run through one usePress and report problems by onNote, while the remark has a usePress
 * of its own and answers in its own status line.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { isBlank } from "../../core/isBlank";
import { t } from "../../i18n/engine";
import { feedback, feedbackError } from "../../settings/api";
import { dur, roundedKm, sayArrived, shareMedal, shareTrip } from "../../sharing/share";
import { Btn, Field, Notice, Popup, type Said, StatusLine, Txt, usePress } from "../../ui/kit";
import { FS, type Palette, SP, usePalette } from "../../ui/theme";
import { MedalPicture } from "../voice/MedalPicture";

export interface TripSum {
  /**
   * Part of the key of the contents, with km and min. Without an id those two alone tell trips
   * apart: 12.4 km in 18 minutes gives "undefined 12.4 18".
   */
  tripId?: string | null;
  km: number;
  min: number;
  /** What it earned. */
  pts: number;
  /** In kilometres: the last medal that was reached on it. */
  medal?: number | null;
}

interface TripSummaryProps {
  /** Nothing is shown without it. */
  sum: TripSum | null;
  onClose: () => void;
  /** A short note for the user, over everything. */
  onNote: (text: string) => void;
  c?: Palette;
}

/** What a trip came to, right after its end. */
export function TripSummary({ sum, onClose, onNote, c: own }: TripSummaryProps) {
  const c = usePalette(own);
  return (
    <Popup open={sum !== null} onClose={onClose} c={c} label={t("trip_sum_title")} testID="trip-summary">
      {sum && <Summary key={`${sum.tripId} ${sum.km} ${sum.min}`} {...{ sum, onClose, onNote }} />}
    </Popup>
  );
}

function Summary({ sum, onClose, onNote }: Omit<TripSummaryProps, "sum"> & { sum: TripSum }) {
  const c = usePalette();
  const { km, min, pts, medal } = sum;
  // Also decides whether the trip can be shared: one that rounds to 0 gets no button. shareTrip
  // itself is given the unrounded numbers.
  const shownKm = roundedKm(km);
  const shownPts = roundedKm(pts);
  const { isBusy, run: press } = usePress();
  // A share gives a text if there is a problem, which goes to onNote, and an empty one otherwise.
  // The arrival replaces its result with an empty text, so it leads to no note.
  const run = (share: () => Promise<string>) =>
    press(async () => {
      const problem = await share();
      if (problem) onNote(problem);
      return null;
    });

  return (
    <>
      <Txt size={FS.lg} weight="800" role="heading">
        {t("trip_sum_title")}
      </Txt>
      <View style={styles.distance}>
        <Txt size={FS.xxl} weight="800" color={c.accent} testID="summary-km">
          {t("trip_sum_km", { km: shownKm })}
        </Txt>
        {medal ? <MedalPicture size={44} /> : null}
      </View>
      <View style={styles.facts}>
        <Txt>{t("trip_sum_time", { t: dur(min) })}</Txt>
        {shownPts > 0 && (
          <Txt weight="700" color={c.good}>
            {t("trip_sum_pts", { p: shownPts })}
          </Txt>
        )}
        {medal ? (
          <Txt size={FS.sm} dim>
            {`${t("medals_title")}: ${t("medal_km", { km: medal })}`}
          </Txt>
        ) : null}
      </View>
      {shownKm > 0 && (
        <Btn
          block
          variant="primary"
          title={t("trip_sum_share")}
          disabled={isBusy}
          onPress={() => run(() => shareTrip({ km, min, pts }))}
          testID="share-trip"
        />
      )}
      {medal ? (
        <Btn
          block
          title={t("medal_share")}
          disabled={isBusy}
          onPress={() => run(() => shareMedal(medal))}
          testID="share-medal"
        />
      ) : null}
      <Feedback about={`[Поездка: ${shownKm} км, ${dur(min)}]`} isBusy={isBusy} />
      <Btn
        block
        title={t("trip_sum_arrived")}
        disabled={isBusy}
        onPress={() => run(() => sayArrived(km, min).then(() => ""))}
        testID="say-arrived"
      />
      <Btn block variant="ghost" title={t("trip_sum_close")} onPress={onClose} testID="close-summary" />
    </>
  );
}

/**
 * Limits what is typed. The line about the trip is put before it when sending and comes on top of
 * this.
 */
const FEEDBACK_MAX = 2000;

/** What the user writes about the trip; it stays there until it got through. */
function Feedback({ about, isBusy }: { about: string; isBusy: boolean }) {
  const [text, setText] = useState("");
  const [isSent, setSent] = useState(false);
  // Separate from the usePress of the summary: a share under way disables sending, but sending
  // leaves the other buttons usable.
  const { isBusy: isSending, said, run, hush } = usePress();

  const send = async (): Promise<Said | null> => {
    if (isBlank(text)) return { text: t("trip_feedback_empty") };
    // The trip's line goes first, then the trimmed text, so whoever reads the remark sees which
    // distance and time it is about.
    const reply = await feedback([], `${about}\n${text.trim()}`);
    // Leaving before setSent keeps the field and its text in place for another attempt.
    if (failed(reply)) return { text: feedbackError(reply), tone: "danger" };
    setSent(true);
    return null;
  };

  if (isSent) return <Notice tone="good" icon="check" text={t("trip_feedback_sent")} />;
  return (
    <>
      <Field
        multiline
        value={text}
        onChange={(next) => {
          setText(next);
          // What was said about the last attempt, such as that the text is empty, no longer fits
          // once the text changes.
          hush();
        }}
        maxLength={FEEDBACK_MAX}
        placeholder={t("trip_feedback_placeholder")}
        testID="trip-feedback"
      />
      <Btn
        block
        variant="primary"
        icon="message"
        title={t(isSending ? "feedback_sending" : "trip_feedback_send")}
        disabled={isBusy || isSending}
        onPress={() => void run(send)}
        testID="send-feedback"
      />
      <StatusLine center {...said} />
    </>
  );
}

const styles = StyleSheet.create({
  distance: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  facts: { gap: SP.s1 },
});
