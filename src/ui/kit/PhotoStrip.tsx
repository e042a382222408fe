import { memo, type ReactNode, useState } from "react";
import { ActivityIndicator, ScrollView, StyleSheet, useWindowDimensions, View } from "react-native";
import { t } from "../../i18n/engine";
import { Icon } from "../icons/Icon";
import { FS, type Palette, R, SP, usePalette, withAlpha } from "../theme";
import { ResilientImage } from "../widgets/ResilientImage";
import { Tap } from "./Tap";
import { Txt } from "./Txt";

export interface StripPhoto {
  key: string;
  uri: string;
  headers?: Record<string, string>;
  /** What a screen reader calls it. */
  label?: string;
  /** Written over its foot: waiting for review, the cover. */
  badge?: string;
  /** On its way, or failed: then the text tells what a touch does. */
  state?: "busy" | { failed: string };
  /** Framed in the accent colour. */
  on?: boolean;
  onPress?: () => void;
  /** A cross removes it; it needs a name for a screen reader. */
  onRemove?: () => void;
  removeLabel?: string;
}

interface PhotoStripProps {
  photos: readonly StripPhoto[];
  /** Of each photo. */
  width?: number;
  height?: number;
  /** After the last one, such as a tile to add more. */
  children?: ReactNode;
  c?: Palette;
  testID?: string;
}

/** Small pictures on one line that scrolls sideways, out to the edges of a card or sheet. */
export function PhotoStrip({ photos, width = 132, height = 99, children, c: own, testID }: PhotoStripProps) {
  const c = usePalette(own);
  const step = width + GAP;
  const perScreen = Math.ceil(useWindowDimensions().width / step);
  /** In whole screens, so that the strip is seldom drawn anew while it moves. */
  const [passed, setPassed] = useState(0);
  const isNear = (index: number) => Math.abs(Math.floor(index / perScreen) - passed - 0.5) < 2;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={50}
      onScroll={({ nativeEvent }) =>
        setPassed(Math.max(0, Math.floor(nativeEvent.contentOffset.x / step / perScreen)))
      }
      style={styles.strip}
      contentContainerStyle={styles.content}
      testID={testID}
    >
      {photos.map(({ key, ...photo }, index) => (
        <Tile key={key} c={c} width={width} height={height} isNear={isNear(index)} {...photo} />
      ))}
      {children}
    </ScrollView>
  );
}

interface TileProps extends Omit<StripPhoto, "key"> {
  c: Palette;
  width: number;
  height: number;
  /** In sight or soon to be: only then the picture is held in memory. */
  isNear: boolean;
}

const Tile = memo(function Tile({
  c,
  width,
  height,
  isNear,
  uri,
  headers,
  label,
  badge,
  state,
  on = false,
  onPress,
  onRemove,
  removeLabel,
}: TileProps) {
  const failed = typeof state === "object" ? state.failed : undefined;
  const frame = [
    styles.tile,
    { width, height, backgroundColor: c.card2, borderColor: on ? c.accent : c.line },
  ];
  const content = (
    <>
      {isNear && <ResilientImage uri={uri} headers={headers} label={label} style={StyleSheet.absoluteFill} />}
      {state && (
        <View style={[styles.veil, failed !== undefined && styles.darker]}>
          {failed === undefined ? (
            <ActivityIndicator aria-label={t("loading")} color="#fff" />
          ) : (
            <>
              <Icon name="alert" color="#fff" size={20} />
              <Txt c={c} size={FS.cap} weight="700" color="#fff" center>
                {failed}
              </Txt>
            </>
          )}
        </View>
      )}
      {badge && !state ? (
        <View style={styles.badge}>
          <Txt c={c} size={10} weight="700" color="#fff" center numberOfLines={1}>
            {badge}
          </Txt>
        </View>
      ) : null}
    </>
  );
  return (
    <View>
      {onPress ? (
        <Tap onPress={onPress} label={failed ?? label} style={frame}>
          {content}
        </Tap>
      ) : (
        <View style={frame}>{content}</View>
      )}
      {onRemove && (
        <Tap label={removeLabel} onPress={onRemove} hitSlop={10} style={styles.remove}>
          <Icon name="x" color="#fff" size={14} />
        </Tap>
      )}
    </View>
  );
});

const GAP = SP.s2;

const styles = StyleSheet.create({
  strip: { flexGrow: 0, marginHorizontal: -SP.s4 },
  content: { gap: GAP, paddingHorizontal: SP.s4 },
  tile: { borderWidth: 1, borderRadius: R.sm, overflow: "hidden" },
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
    gap: 2,
    backgroundColor: withAlpha("#000000", 0.35),
  },
  darker: { backgroundColor: withAlpha("#000000", 0.55) },
  badge: {
    position: "absolute",
    right: 0,
    bottom: 0,
    left: 0,
    paddingHorizontal: SP.s1,
    paddingVertical: 2,
    backgroundColor: withAlpha("#000000", 0.55),
  },
  remove: {
    position: "absolute",
    top: SP.s1,
    right: SP.s1,
    width: 24,
    height: 24,
    borderRadius: 12,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: withAlpha("#000000", 0.6),
  },
});
