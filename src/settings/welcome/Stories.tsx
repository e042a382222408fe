// The story cards on the screen: a tap on the right turns to the next one, on the left back, and a finger
// that stays holds the card.
import { useEffect, useEffectEvent, useState } from "react";
import { Image, StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { isIconName } from "../../ui/icons/Icon";
import { Btn, Tap, useBack } from "../../ui/kit";
import { Poster } from "./Poster";
import { Slide } from "./Slide";
import { StoryBars } from "./StoryBars";
import type { StoryItem } from "./storyCards";
import { createStoryPlayer, type StoryPlayer } from "./storyPlayer";

interface StoriesProps {
  cards: readonly StoryItem[];
  /** Called once, with the cards that count as seen. */
  onEnd: (seen: readonly string[]) => void;
}

export function Stories({ cards, onEnd }: StoriesProps) {
  const end = useEffectEvent(onEnd);
  const [player, setPlayer] = useState<StoryPlayer | null>(null);
  useEffect(() => {
    const its = createStoryPlayer((seen) => end(seen));
    setPlayer(its);
    return its.stop;
  }, []);
  return player && <Played player={player} cards={cards} />;
}

function Played({ player, cards }: { player: StoryPlayer; cards: readonly StoryItem[] }) {
  useEffect(() => player.play(cards), [player, cards]);
  const playing = useSource(player);
  const { position, showing, state } = playing;
  const card = cards[position];
  // The next picture comes while this card stands.
  const next = cards[position + 1]?.img;
  const isShown = state !== "waits";
  useEffect(() => {
    if (next && isShown) Image.prefetch(next).catch(() => {});
  }, [next, isShown]);
  useBack(true, () => {
    player.back();
    return true;
  });
  // Before the first card there is none.
  if (!card || showing === 0) return null;

  const bars = <StoryBars count={cards.length} playing={playing} isOnPicture={Boolean(card.img)} />;
  return (
    <View style={styles.screen} testID="story">
      {card.img ? (
        <Poster key={showing} card={card} img={card.img} isShown={isShown} player={player} bars={bars} />
      ) : (
        <Slide
          icon={card.icon && isIconName(card.icon) ? card.icon : "sparkles"}
          heading={card.h}
          text={card.t}
        >
          {bars}
          <Btn block variant="ghost" title={t("onb_skip")} onPress={player.skipAll} testID="story-skip" />
        </Slide>
      )}
      <View style={styles.zones}>
        <Zone player={player} where="back" />
        <Zone player={player} where="on" />
      </View>
    </View>
  );
}

const Zone = ({ player, where }: { player: StoryPlayer; where: "back" | "on" }) => (
  <Tap
    label={t(where === "back" ? "sheet_back" : "onb_next")}
    onPressIn={player.press}
    onPressOut={player.release}
    onPress={() => player.tap(where)}
    style={styles[where]}
    pressedStyle={null}
    testID={`story-${where}`}
  />
);

const styles = StyleSheet.create({
  screen: { flex: 1 },
  // Clear of what can be pressed at the foot.
  zones: { position: "absolute", top: 40, right: 0, bottom: 110, left: 0, flexDirection: "row" },
  back: { width: "35%" },
  on: { width: "65%" },
});
