/*
 * Shows a story card as one picture on black, with spinner, words, bars and a skip button laid
 * over it. The picture's load and error events go to the player, while isShown comes in from the
 * parent and only decides on the spinner. The image is therefore mounted from the start: without
 * it no load event would come. With neither heading nor text the band is left out.
 */
import type { ReactNode } from "react";
import { ActivityIndicator, Image, StatusBar, StyleSheet, View, type ViewStyle } from "react-native";
import { Defs, LinearGradient, Rect, Stop, Svg } from "react-native-svg";
import { t } from "../../i18n/engine";
import { useInsets } from "../../platform/insets";
import { Tap, Txt } from "../../ui/kit";
import { FS, R, SP } from "../../ui/theme";
import type { StoryItem } from "./storyCards";
import type { StoryPlayer } from "./storyPlayer";

/**
 * Shared by the band and the dark end of both fades. If they differed, a visible edge would run
 * where they meet.
 */
const BAND_OPACITY = 0.5;

interface PosterProps {
  card: StoryItem;
  img: string;
  /** The picture is there. */
  isShown: boolean;
  /**
   * Its methods are handed over as bare functions, so they must work without being called on the
   * player.
   */
  player: StoryPlayer;
  /**
   * Drawn by the parent and only placed here, below the top inset.
   */
  bars: ReactNode;
}

/** A story card that is one picture, with its words on a dark band. */
export function Poster({ card, img, isShown, player, bars }: PosterProps) {
  const { top, bottom } = useInsets();
  // Trimmed first, so that words of nothing but spaces count as missing and do not leave an empty
  // band.
  const heading = card.h?.trim();
  const text = card.t?.trim();
  // Later children lie on top of earlier ones. The band stands at least 80 from the bottom to
  // leave room for the skip button: an inset of 34 gives 90, an inset of 0 gives 80.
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
          <Fade style={styles.above} />
          <Fade style={styles.below} />
          {heading ? (
            <Txt fixed size={FS.xxl} weight="800" color="#ffffff" center role="heading" numberOfLines={4}>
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

/** Lets an edge of the band melt into the picture. */
const Fade = ({ style }: { style: ViewStyle }) => (
  <Svg preserveAspectRatio="none" viewBox="0 0 1 1" aria-hidden style={[styles.fade, style]}>
    <Defs>
      <LinearGradient id="fade" x1={0} y1={0} x2={0} y2={1}>
        <Stop offset={0} stopColor="#000000" stopOpacity={0} />
        <Stop offset={1} stopColor="#000000" stopOpacity={BAND_OPACITY} />
      </LinearGradient>
    </Defs>
    <Rect width={1} height={1} fill="url(#fade)" />
  </Svg>
);

/**
 * The fades sit just outside the band: "above" rests on its top edge, and "below" hangs from its
 * bottom edge, flipped so that its dark end also touches the band. The foot spans the full width,
 * but box-none leaves only the button itself to catch touches.
 */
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
    backgroundColor: `rgba(0,0,0,${BAND_OPACITY})`,
  },
  fade: { position: "absolute", right: 0, left: 0, width: "100%", height: 56 },
  above: { bottom: "100%" },
  below: { top: "100%", transform: [{ scaleY: -1 }] },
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
