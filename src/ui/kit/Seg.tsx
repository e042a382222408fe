import { type ComponentRef, useEffect, useLayoutEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { FS, type Palette, R, SP, usePalette } from "../theme";
import { Tap } from "./Tap";
import { Txt } from "./Txt";

interface SegProps<Key extends string> {
  items: readonly { key: Key; label: string }[];
  value?: string | null;
  /** Called for every press, also on the chosen item. */
  onChange: (key: Key) => void;
  c?: Palette;
  testID?: string;
}

/** Up to the track's own edge: its padding and its border. */
const TO_THE_RIM = { top: 3, bottom: 3 };
const PADDING = SP.s2;
const TIGHT = SP.s1;
const LEAST_SCALE = 0.85;
/** How much of its neighbour is seen beside the chosen item. */
const PEEK = 40;

/** How the labels find room: all of them in one size. */
interface Fit {
  scale: number;
  padding: number;
  /** Otherwise each item is as wide as its label needs. */
  isEqual: boolean;
  scrolls?: boolean;
}

const ROOMY: Fit = { scale: 1, padding: PADDING, isEqual: true };

/**
 * Items alike as long as their labels fit, at need with less room around them and a little smaller; then
 * longer labels take from shorter ones; and what is still too long scrolls, at full size.
 */
function fitOf(labelWidths: readonly number[], width: number): Fit {
  const longest = Math.max(...labelWidths);
  const all = labelWidths.reduce((sum, each) => sum + each, 0);
  const share = width / labelWidths.length;
  if (width === 0 || longest + 2 * PADDING <= share) return ROOMY;
  const equal = Math.min(1, (share - 2 * TIGHT) / longest);
  if (equal >= LEAST_SCALE) return { scale: equal, padding: TIGHT, isEqual: true };
  const uneven = Math.min(1, (width - 2 * TIGHT * labelWidths.length) / all);
  if (uneven >= LEAST_SCALE) return { scale: uneven, padding: TIGHT, isEqual: false };
  return { scale: 1, padding: SP.s3, isEqual: false, scrolls: true };
}

/** A choice of one out of a few. */
export function Seg<Key extends string>({ items, value, onChange, c: own, testID }: SegProps<Key>) {
  const c = usePalette(own);
  const labels = items.map(({ label }) => label).join("\n");
  const { fit, track, onTrackWidth, isMeasuring } = useFit(labels);
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const place = items.findIndex(({ key }) => key === value);
  // Where they scroll, the chosen one is in sight, with a part of its neighbour.
  useEffect(() => {
    const row = track.current;
    const item = row?.children[place];
    if (fit.scrolls && row && item) {
      const x = item.getBoundingClientRect().x - row.getBoundingClientRect().x;
      scroller.current?.scrollTo({ x: x - PEEK, animated: false });
    }
  }, [fit.scrolls, place, track]);
  return (
    <View role="radiogroup" style={[styles.track, { backgroundColor: c.card2, borderColor: c.line }]}>
      <ScrollView
        ref={scroller}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        onLayout={({ nativeEvent }) => onTrackWidth(nativeEvent.layout.width)}
        style={styles.scroller}
        contentContainerStyle={styles.items}
      >
        <View ref={track} style={styles.items}>
          {items.map(({ key, label }) => {
            const isChosen = key === value;
            return (
              <Tap
                key={key}
                role="radio"
                aria-checked={isChosen}
                onPress={() => onChange(key)}
                hitSlop={TO_THE_RIM}
                testID={testID && `${testID}-${key}`}
                style={[
                  styles.item,
                  { paddingHorizontal: isMeasuring ? 0 : fit.padding },
                  fit.isEqual && !isMeasuring && styles.equal,
                  isChosen && { backgroundColor: c.accent },
                ]}
                pressedStyle={null}
              >
                <Txt
                  c={c}
                  size={FS.sm * fit.scale}
                  // The heavier face needs more room, wherever the choice falls.
                  weight={isChosen || isMeasuring ? "800" : "600"}
                  color={isChosen ? c.accentInk : c.muted}
                  center
                  numberOfLines={1}
                >
                  {label}
                </Txt>
              </Tap>
            );
          })}
        </View>
      </ScrollView>
    </View>
  );
}

/** Draws the items once as wide as their labels, and from then on as they fit; nobody sees the first. */
function useFit(labels: string) {
  const track = useRef<ComponentRef<typeof View>>(null);
  const [width, setWidth] = useState(0);
  const [measured, setMeasured] = useState<{ labels: string; widths: readonly number[] } | null>(null);
  const isMeasuring = width > 0 && measured?.labels !== labels;
  useLayoutEffect(() => {
    const items = track.current?.children;
    if (isMeasuring && items)
      setMeasured({ labels, widths: Array.from(items, ({ clientWidth }) => clientWidth + 1) });
  }, [isMeasuring, labels]);
  return {
    track,
    isMeasuring,
    fit: isMeasuring || !measured ? ROOMY : fitOf(measured.widths, width),
    onTrackWidth: setWidth,
  };
}

const styles = StyleSheet.create({
  track: { padding: 2, borderWidth: 1, borderRadius: R.pill },
  scroller: { borderRadius: R.pill },
  items: { flexDirection: "row", flexGrow: 1 },
  item: { flexGrow: 1, minHeight: 38, justifyContent: "center", borderRadius: R.pill },
  equal: { flexBasis: 0 },
});
