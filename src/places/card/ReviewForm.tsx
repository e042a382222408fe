/*
 * Lets the user write or rewrite a review and sends it. Sending goes in a fixed order: check the
 * input, make sure the place exists on the server, check that the account is still the same, send,
 * then close and load the card anew. A refusal at any step keeps the form open with what was
 * typed. The press comes from the parent, so the result can still be read once the form is gone.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { refusalUnless } from "../../core/screens/loaded";
import { sameAccount } from "../../core/who/accountState";
import { t } from "../../i18n/engine";
import { Btn, Field, IconBtn, InSight, Pair, type Said, Txt, type usePress } from "../../ui/kit";
import { FS, SP, usePalette, withAlpha } from "../../ui/theme";
import { ensurePlace, errText, type PlaceCard, type PlaceReview, review } from "../api";
import { type OpenPlace, refOf } from "../data/shownPlace";

const LONGEST = 1500;

interface ReviewFormProps {
  place: OpenPlace;
  card: PlaceCard;
  /** What the user wrote earlier, to be written anew. */
  before: PlaceReview | undefined;
  /** Says how it went, also after the form has closed. */
  press: ReturnType<typeof usePress>;
  onClose: () => void;
}

export function ReviewForm({ place, card, before, press: { isBusy, run }, onClose }: ReviewFormProps) {
  // 0 stands for no rating. The earlier review only gives the starting values; a card that loads
  // later does not overwrite what is being typed.
  const [rating, setRating] = useState(before?.rating ?? 0);
  const [typed, setTyped] = useState(before?.text ?? "");

  async function send(): Promise<Said> {
    // Gives each refusal the same form, whether it comes from the server or is made here.
    const refused = (refusal: Parameters<typeof errText>[0]): Said => ({
      text: errText(refusal),
      tone: "danger",
    });
    const text = typed.trim();
    // Either a rating or a text is enough. With 0 stars and a text of spaces only, nothing is
    // sent.
    if (!rating && !text) return refused({ error: "empty" });
    const { opened, known } = place;
    // Remembers the account before the first wait; calling isMine() later tells whether it is
    // still the same.
    const isMine = sameAccount();
    // The review needs a placeId, and a point of the map may not have one yet.
    const its = await ensurePlace(refOf(opened, card));
    if (failed(its)) return refused(its);
    // The account may have changed during the wait, and the review must not go out under another
    // one.
    if (!isMine()) return refused({ error: "login_required" });
    const { poiId, lat, lon } = opened;
    const sent = await review({ placeId: its.placeId, poiId, lat, lon, rating, text });
    // The test looks for the user's own review with exactly the rating and text just sent. Missing
    // fields count as 0 and "", so a review of 4 stars without text matches { mine: true, rating:
    // 4 }.
    const refusal = await refusalUnless(sent, known, ({ card: { reviews = [] } }) =>
      reviews.some((its) => its.mine && (its.rating ?? 0) === rating && (its.text ?? "") === text),
    );
    if (refusal) return refused(refusal);
    // Closes only after success. The loading that follows is not awaited, so the thanks do not
    // wait for it.
    onClose();
    void known.load();
    const points = sent.awarded ? ` ${t("place_review_awarded", { pts: sent.awarded })}` : "";
    return { text: t("place_review_saved") + points, tone: "good" };
  }

  return (
    <InSight when>
      <View style={styles.form}>
        <Stars rating={rating} onChange={setRating} />
        <Field
          multiline
          value={typed}
          onChange={setTyped}
          placeholder={t("place_review_ph")}
          maxLength={LONGEST}
          autoCapitalize="sentences"
          testID="review-text"
        />
        <Txt size={FS.cap} dim>
          {t("place_public_note")}
        </Txt>
        <Pair>
          <Btn
            block
            variant="primary"
            title={t("place_review_send")}
            disabled={isBusy}
            onPress={() => void run(send)}
            testID="review-send"
          />
          <Btn block title={t("place_cancel")} disabled={isBusy} onPress={onClose} testID="review-cancel" />
        </Pair>
      </View>
    </InSight>
  );
}

/** The star of the present rating takes it back. */
function Stars({ rating, onChange }: { rating: number; onChange: (rating: number) => void }) {
  const c = usePalette();
  return (
    <View style={styles.stars}>
      {[1, 2, 3, 4, 5].map((star) => (
        <IconBtn
          key={star}
          icon="star"
          size={30}
          label={`${star} / 5`}
          color={star <= rating ? c.accent : withAlpha(c.muted, 0.5)}
          onPress={() => onChange(star === rating ? 0 : star)}
          testID={`review-star-${star}`}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: SP.s3 },
  stars: { flexDirection: "row", justifyContent: "center" },
});
