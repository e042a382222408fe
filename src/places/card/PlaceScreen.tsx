/*
 * Puts the whole screen of a place together, from what was handed over by the opener to the loaded
 * card. PlaceScreen takes the handoff, Opened makes one OpenPlace of it and lends a footer to the
 * surrounding sheet, and Blocks loads the card and lays out its parts. That OpenPlace carries two
 * sources: `shown`, which can be drawn at once, and `known`, which has to be loaded. Whether a
 * review is being written is held in Opened, since both the footer and the reviews depend on it.
 */
import { type ReactNode, useEffect, useLayoutEffect, useState } from "react";
import { mark } from "../../ads/data/highlightStats";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { type PlaceOpen, placeHandoff } from "../../navigation/handoff";
import { useHandoff } from "../../navigation/ScreenSheet";
import { Card, Link, ScreenState, useLoaded } from "../../ui/kit";
import { errText } from "../api";
import { type OpenPlace, openPlace, refOf } from "../data/shownPlace";
import { ownFacts, sourceFacts } from "../data/sourceFacts";
import { PlaceEvents } from "../events/PlaceEvents";
import { CardActions, useWriting } from "./CardActions";
import { DemoAdButton } from "./DemoAdButton";
import { Facts, SourceLine } from "./Facts";
import { MainCard } from "./MainCard";
import { PlaceFooter } from "./PlaceFooter";
import { PlaceHead } from "./PlaceHead";
import { PlacePhotos } from "./PlacePhotos";
import { ReviewsCard } from "./ReviewsCard";
import { StillHereCard } from "./StillHereCard";
import { StoryCard } from "./StoryCard";

interface PlaceScreenProps {
  onDone: () => void;
  onFooter: (footer: ReactNode) => void;
}

/** The place that a link, a code, a search or the map led to. */
export function PlaceScreen(props: PlaceScreenProps) {
  const opened = useHandoff(placeHandoff);
  return opened ? <Opened opened={opened} {...props} /> : <ScreenState text={t("place_err")} />;
}

/**
 * A component of its own, so that its hooks run only when there is something opened.
 */
function Opened({ opened, onDone, onFooter }: PlaceScreenProps & { opened: PlaceOpen }) {
  // Made once in the state initializer: the blocks and the footer must share the same sources, and
  // a new object on each render would also set off the footer effect again.
  const [place] = useState(() => openPlace(opened));
  const { poiId } = opened;
  // Counts an opening once for each poiId. It uses the id that was handed over, not one that the
  // card brings later.
  useEffect(() => {
    if (poiId) mark(poiId, "open");
  }, [poiId]);
  const [isReviewing, setReviewing] = useState(false);
  // The cleanup takes the footer away when a review begins and when the screen goes. Both
  // callbacks should keep their identity between renders: a new function each time would remove
  // the footer and set it again.
  useLayoutEffect(() => {
    // It would stand on the keyboard, over the review's own buttons, and leave with what was written.
    if (isReviewing) return;
    onFooter(<PlaceFooter place={place} onDone={onDone} />);
    return () => onFooter(null);
  }, [isReviewing, place, onDone, onFooter]);
  return <Blocks place={place} isReviewing={isReviewing} onReviewing={setReviewing} />;
}

interface BlocksProps {
  place: OpenPlace;
  /** The user writes a review. */
  isReviewing: boolean;
  onReviewing: (isReviewing: boolean) => void;
}

function Blocks({ place, isReviewing, onReviewing }: BlocksProps) {
  // `value` and `error` can both be set: when loading anew fails, the earlier card stays and its
  // age is shown.
  const { value, atMs, error } = useLoaded(place.known);
  const shown = useSource(place.shown);
  // Called before the early return, because hooks must run in the same order whether the card is
  // there or not.
  const writing = useWriting();
  // Without a card there is still a head, drawn from `shown`. Below it is either a spinner or,
  // after an error, the reason with a way to try again; the head stops waiting for a name at the
  // same time.
  if (!value) {
    return (
      <Card>
        <PlaceHead place={shown} isWaiting={!error} />
        {error ? (
          <ScreenState text={errText(error)} onRetry={() => void place.known.load()} testID="place-waits" />
        ) : (
          <ScreenState busy testID="place-waits" />
        )}
      </Card>
    );
  }
  const { card } = value;
  const { src } = card;
  const own = ownFacts(card);
  const facts = sourceFacts(card);
  // A link names no point of the map, but the server may know which one is meant.
  const { poiId } = refOf(place.opened, card);
  return (
    <>
      <MainCard place={shown} known={value} oldAtMs={error && atMs}>
        <DemoAdButton place={shown} card={card} />
        <CardActions place={place} known={value} writing={writing} />
      </MainCard>
      <StoryCard card={card} place={shown} />
      {src?.fsq && poiId ? <StillHereCard poiId={poiId} known={src.fsq} /> : null}
      {own.length > 0 && (
        <Card>
          <Facts facts={own} />
        </Card>
      )}
      {facts && (
        <Card>
          <Facts facts={facts} />
          {src?.from === "own" && src.srcUrl ? (
            <SourceLine url={src.srcUrl} tier={src.srcTier} checkedAt={src.srcChecked} />
          ) : (
            <Link title={t("place_src_note")} onPress={() => writing.write(card)} />
          )}
        </Card>
      )}
      <PlacePhotos place={place} card={card} />
      <ReviewsCard place={place} card={card} isWriting={isReviewing} onWriting={onReviewing} />
      <PlaceEvents poiId={poiId ?? null} lat={shown.lat} lon={shown.lon} />
    </>
  );
}
