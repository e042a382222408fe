/*
 * Lists the reviews of a place and offers the one way to take part that fits the user: the open
 * form, a button to write, a notice of what is still required, or signing in. Whether the form is
 * open belongs to the parent, which also has a footer to hide. The press lives here and is lent to
 * the form, so the result stays readable after the form has closed.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { useSignIn } from "../../account/signIn/useSignIn";
import { t } from "../../i18n/engine";
import { Btn, Card, Heading, Notice, Txt, usePress } from "../../ui/kit";
import { errText, type PlaceCard, type PlaceReview } from "../api";
import type { OpenPlace } from "../data/shownPlace";
import { ReviewForm } from "./ReviewForm";
import { ReviewRow } from "./ReviewRow";

const NONE: readonly PlaceReview[] = [];
/** More of them at once would hold up the rest of the card. */
const PAGE = 10;

interface ReviewsCardProps {
  place: OpenPlace;
  card: PlaceCard;
  /** The form is open. */
  isWriting: boolean;
  onWriting: (isWriting: boolean) => void;
}

/** What others think of the place, and the user's own word on it. */
export function ReviewsCard({ place, card, isWriting, onWriting }: ReviewsCardProps) {
  // `right` decides what is offered below the list. An open form comes before it, so a card loaded
  // meanwhile does not take the form away.
  const { reviews = NONE, right } = card;
  // Starts with 10 and grows by 20 with each touch: 10, 30, 50. With 25 reviews the first touch
  // shows them all and the button goes.
  const [shown, setShown] = useState(PAGE);
  const press = usePress();
  const toSignIn = useSignIn();
  // Looked for in the whole list, not just the part shown, so that an own review further down is
  // still there to be rewritten.
  const own = reviews.find(({ mine }) => mine);

  return (
    <Card testID="place-reviews">
      <Heading title={t("place_reviews") + (reviews.length ? ` ${reviews.length}` : "")} />
      {reviews.length === 0 && <Txt dim>{t("place_no_reviews")}</Txt>}
      {reviews.slice(0, shown).map((review) => (
        <ReviewRow key={review.id} review={review} placeId={card.place?.id} />
      ))}
      {reviews.length > shown && (
        <Btn block variant="ghost" title={t("catalog_more")} onPress={() => setShown(shown + 2 * PAGE)} />
      )}
      {isWriting ? (
        <ReviewForm place={place} card={card} before={own} press={press} onClose={() => onWriting(false)} />
      ) : right?.allowed ? (
        <Btn
          block
          icon="star"
          title={t("place_review_add")}
          onPress={() =>
            void press.run(async () => {
              // Opening runs through the same press as sending, with null as its result: there is
              // nothing to say yet.
              onWriting(true);
              return null;
            })
          }
          testID="review-add"
        />
      ) : right?.real ? (
        <Notice text={errText({ error: "km_required", right })} />
      ) : (
        <View style={styles.signIn}>
          <Txt dim>{t("app_place_login")}</Txt>
          <Btn title={t("app_place_login_btn")} onPress={toSignIn} testID="review-sign-in" />
        </View>
      )}
      <SendSaid said={press.said} onSignedIn={press.hush} testID="review-said" />
    </Card>
  );
}

const styles = StyleSheet.create({ signIn: { gap: 8 } });
