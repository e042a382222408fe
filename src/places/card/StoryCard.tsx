/*
 * Shows the story of a place as text, as sound, or both, and nothing at all if it has neither.
 * StoryCard decides what there is and which id the sound has. ListenBtn owns a player for as long
 * as it is mounted, draws itself from the player's state and stops it when it goes.
 */
import { useEffect, useState } from "react";
import { lang } from "../../core/language";
import { useSource } from "../../core/screens/useSource";
import { storyAudioUrl } from "../../drive/voice/api";
import { t } from "../../i18n/engine";
import { Btn, Card, Heading, StatusLine, Tag, Txt, usePress } from "../../ui/kit";
import type { PlaceCard } from "../api";
import type { ShownPlace } from "../data/shownPlace";
import { createStoryPlayer } from "../data/storyPlayer";
import { SourceLine } from "./Facts";

/** It can be heard also while the server does not yet say so. */
const SHOWCASE = { placeId: "pl_bgphbudd", poiId: "n11794956978" };

/**
 * The sound counts as there if the story says so, or if the place is the showcase by its placeId
 * or by either of two poiIds: that of the shown place and that of the card.
 */
const hasAudio = ({ story, place: own }: PlaceCard, { placeId, poiId }: ShownPlace): boolean =>
  story?.hasAudio === true || placeId === SHOWCASE.placeId || [poiId, own?.poiId].includes(SHOWCASE.poiId);

/** What is interesting there, to read and to hear. */
export function StoryCard({ card, place }: { card: PlaceCard; place: ShownPlace }) {
  const { story } = card;
  const isHeard = hasAudio(card, place);
  // Sound alone is enough for the card; the heading and the button then stand without a text.
  if (!story?.text && !isHeard) return null;
  // The story's own id comes first, then the place's, then that of the map point; `||` also passes
  // over empty ones.
  const audioId = story?.audioId || place.placeId || place.poiId || SHOWCASE.placeId;
  return (
    <Card testID="place-story">
      <Heading title={t("place_story_head")}>{isHeard && <Tag label="1.25x · 1:00" />}</Heading>
      {isHeard && <ListenBtn audioId={audioId} />}
      {story?.text ? <Txt>{story.text}</Txt> : null}
      {story?.status === "muted" && <Txt dim>{t("place_story_muted")}</Txt>}
      {story?.url ? <SourceLine url={story.url} tier={story.tier} checkedAt={story.checkedAt} /> : null}
    </Card>
  );
}

function ListenBtn({ audioId }: { audioId: string }) {
  // The function itself is passed, not its result, so React calls it once and the player outlives
  // each render.
  const [player] = useState(createStoryPlayer);
  const isPlaying = useSource(player);
  const { said, run } = usePress();
  // `player.stop` serves as the cleanup, so the sound ends when the card leaves the screen. React
  // calls it without an object before the dot, so it must not depend on `this`.
  useEffect(() => player.stop, [player]);
  const toggle = async () => {
    // The button follows the player and not the touch, so it also turns back when the player's
    // state changes by itself. If start() returns false, the user reads the mute notice instead of
    // hearing nothing. The language is read at the touch.
    if (isPlaying) player.stop();
    else if (!player.start(storyAudioUrl(audioId, lang()))) return { text: t("muted_banner") };
    return null;
  };
  return (
    <>
      <Btn
        block
        variant={isPlaying ? "danger" : "primary"}
        title={t(isPlaying ? "place_story_stop" : "place_story_listen")}
        onPress={() => void run(toggle)}
        testID="place-listen"
      />
      <StatusLine {...said} />
    </>
  );
}
