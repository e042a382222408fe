import type { ReactNode } from "react";
import { ActivityIndicator, Image, StatusBar, StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { useInsets } from "../../platform/insets";
import { Tap, Txt } from "../../ui/kit";
import { FS, R, SP } from "../../ui/theme";
import type { StoryItem } from "./storyCards";
import type { StoryPlayer } from "./storyPlayer";

interface PosterProps {
  card: StoryItem;
  img: string;
  /** The picture is there. */
  isShown: boolean;
  player: StoryPlayer;
  bars: ReactNode;
}

/** A story card that is one picture, with its words on a dark band. */
export function Poster({ card, img, isShown, player, bars }: PosterProps) {
  const { top, bottom } = useInsets();
  const heading = card.h?.trim();
  const text = card.t?.trim();
  return (
    <View style={styles.screen}>
      <StatusBar barStyle="light-content" />
      <Image
        source={{ uri: img }}
        resizeMode="contain"
        onLoad={player.pictureCame}
        onError={player.pictureFailed}
        aria-hidden
        style={styles.picture}
      />
      {!isShown && <ActivityIndicator color="#ffffff" size="large" style={styles.picture} />}
      {heading || text ? (
        <View style={[styles.band, { bottom: Math.max(80, bottom + 56) }]}>
          {heading ? (
            <Txt size={FS.xxl} weight="800" color="#ffffff" center role="heading" numberOfLines={4}>
              {heading}
            </Txt>
          ) : null}
          {text ? (
            <Txt size={FS.md} color="rgba(255,255,255,0.85)" center numberOfLines={8}>
              {text}
            </Txt>
          ) : null}
        </View>
      ) : null}
      <View style={[styles.bars, { top: top + SP.s2 }]}>{bars}</View>
      <View style={[styles.foot, { bottom: bottom + SP.s3 }]}>
        <Tap
          onPress={player.skipAll}
          hitSlop={{ top: 12, bottom: 12, left: 16, right: 16 }}
          style={styles.skip}
          pressedStyle={styles.pressed}
          testID="story-skip"
        >
          <Txt size={FS.sm} weight="600" color="#ffffff">
            {t("onb_skip")}
          </Txt>
        </Tap>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: "#000000" },
  picture: { position: "absolute", top: 0, right: 0, bottom: 0, left: 0 },
  band: {
    position: "absolute",
    right: 0,
    left: 0,
    gap: SP.s1,
    paddingHorizontal: SP.s5,
    paddingVertical: SP.s3,
    backgroundColor: "rgba(0,0,0,0.5)",
  },
  bars: { position: "absolute", right: SP.s4, left: SP.s4 },
  foot: { position: "absolute", right: 0, left: 0, alignItems: "center", pointerEvents: "box-none" },
  skip: {
    paddingHorizontal: SP.s4,
    paddingVertical: 6,
    borderWidth: 1,
    borderColor: "rgba(255,255,255,0.2)",
    borderRadius: R.pill,
    backgroundColor: "rgba(0,0,0,0.45)",
  },
  pressed: { opacity: 0.7 },
});
