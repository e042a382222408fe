/*
 * Draws one review, with buttons to vote on it unless it is the user's own. A vote goes to the
 * server, and the numbers it replies with are kept in the row and shown instead of those of the
 * card. Nothing is counted up in advance, so a failed vote leaves the numbers as they were.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { dateText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { StatusLine, Tap, Txt, usePress } from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";
import { type PlaceReview, type Votes, vote } from "../api";

/**
 * The login and own-review errors have words of their own; a lost connection gets the same text as
 * the second argument.
 */
const voteErrText = errorTexts(
  { own_review: "rv_own", login_required: "app_place_login", net: "rv_vote_err" },
  "rv_vote_err",
);

/**
 * The stars are rounded and cut at 5, while the label read aloud keeps the exact value: 4.6 shows
 * five stars and reads "4.6 / 5". A rating of 0 or none shows no line.
 */
export function ReviewRow({ review, placeId }: { review: PlaceReview; placeId: string | undefined }) {
  const c = usePalette();
  const { mine, author, rating, ts, text } = review;
  // The time may come as a text of digits; it is made a number before it is formatted.
  const date = dateText(typeof ts === "string" ? Number(ts) : ts);
  return (
    <View style={[styles.review, { borderColor: c.line }]}>
      <View style={styles.line}>
        <Txt weight="700" numberOfLines={1} style={styles.name}>
          {mine ? t("place_review_mine") : author}
        </Txt>
        <Txt size={FS.sm} dim>
          {date}
        </Txt>
      </View>
      {rating ? (
        <Txt color={c.accent} aria-label={`${rating} / 5`}>
          {"★".repeat(Math.min(5, Math.round(rating)))}
        </Txt>
      ) : null}
      {text ? <Txt>{text}</Txt> : null}
      {!mine && <VoteButtons review={review} placeId={placeId} />}
    </View>
  );
}

function VoteButtons({ review, placeId }: { review: PlaceReview; placeId: string | undefined }) {
  const c = usePalette();
  // What the server made of a vote counts for more than a card that was loaded meanwhile.
  const [voted, setVoted] = useState<Votes | null>(null);
  // The reply replaces the review as a whole: a count missing from it is 0, not the older number
  // of the card. `myVote` is read by its sign, above 0 for useful and below 0 for useless.
  const { ups = 0, downs = 0, myVote = 0 } = voted ?? review;
  const { said, run } = usePress(myVote);
  const send = (isUp: boolean) =>
    run(async () => {
      // The vote has to name the place as well; without its id nothing is sent and nothing is
      // said.
      if (!placeId) return null;
      const reply = await vote(review.id, isUp, placeId);
      if (failed(reply)) return { text: voteErrText(reply), tone: "danger" };
      // Set only after a good reply, so both counts and the colour of the thumbs change together.
      setVoted(reply);
      return null;
    });
  return (
    <>
      <View style={styles.votes}>
        <Thumb
          icon="thumb-up"
          label={t("rv_useful")}
          count={ups}
          color={myVote > 0 ? c.accent : c.muted}
          onPress={() => void send(true)}
        />
        <Thumb
          icon="thumb-down"
          label={t("rv_useless")}
          count={downs}
          color={myVote < 0 ? c.danger : c.muted}
          onPress={() => void send(false)}
        />
      </View>
      <StatusLine {...said} />
    </>
  );
}

interface ThumbProps {
  icon: IconName;
  label: string;
  count: number;
  color: string;
  onPress: () => void;
}

/**
 * The label carries the count too, so a screen reader says both, as in "label, 3". The icon's name
 * also makes the testID, which keeps the two thumbs apart.
 */
const Thumb = ({ icon, label, count, color, onPress }: ThumbProps) => (
  <Tap label={`${label}, ${count}`} onPress={onPress} style={styles.thumb} testID={`review-${icon}`}>
    <Icon name={icon} color={color} size={18} />
    <Txt size={FS.sm} weight="700" color={color}>
      {String(count)}
    </Txt>
  </Tap>
);

/**
 * The votes are pulled left by the same SP.s2 that each thumb has as padding, so the first icon
 * lines up with the text above.
 */
const styles = StyleSheet.create({
  review: { gap: SP.s1, paddingTop: SP.s3, borderTopWidth: StyleSheet.hairlineWidth },
  line: { flexDirection: "row", alignItems: "baseline", gap: SP.s2 },
  name: { flex: 1, minWidth: 0 },
  votes: { flexDirection: "row", gap: SP.s2, marginLeft: -SP.s2 },
  thumb: {
    minWidth: TAP,
    height: TAP,
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingHorizontal: SP.s2,
  },
});
