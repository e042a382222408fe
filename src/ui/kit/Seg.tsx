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
const TRACK_PADDING = 2;
const PADDING = SP.s2;
const TIGHT = 6;
/** Smaller letters are not narrower by the same share: what ought to fit may need a part of the room around it. */
const TIGHTEST = TIGHT / 2;
const LEAST_SCALE = 0.85;
/** How much of its neighbour is seen beside the chosen item. */
const PEEK = 40;

/** How the labels find room: all of them in one size. */
interface Fit {
  scale: number;
  padding: number;
  /** Otherwise each item is as wide as its label needs. */
  isEqual: boolean;
  scrolls: boolean;
}

const ROOMY: Fit = { scale: 1, padding: PADDING, isEqual: true, scrolls: false };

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
  if (equal >= LEAST_SCALE) return { scale: equal, padding: TIGHTEST, isEqual: true, scrolls: false };
  const uneven = Math.min(1, (width - 2 * TIGHT * labelWidths.length) / all);
  if (uneven >= LEAST_SCALE) return { scale: uneven, padding: TIGHTEST, isEqual: false, scrolls: false };
  return { scale: 1, padding: SP.s3, isEqual: false, scrolls: true };
}

/** A choice of one out of a few. */
export function Seg<Key extends string>({ items, value, onChange, c: own, testID }: SegProps<Key>) {
  const c = usePalette(own);
  const { fit, isMeasuring, track, row, adapt } = useFit(items.map(({ label }) => label));
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const place = items.findIndex(({ key }) => key === value);
  // Where they scroll, the chosen one is in sight, with a part of its neighbour.
  useEffect(() => {
    const item = row.current?.children[place];
    if (fit.scrolls && row.current && item) {
      const x = item.getBoundingClientRect().x - row.current.getBoundingClientRect().x;
      scroller.current?.scrollTo({ x: x - PEEK, animated: false });
    }
  }, [fit.scrolls, place, row]);
  return (
    <View
      ref={track}
      role="radiogroup"
      onLayout={adapt}
      style={[styles.track, { backgroundColor: c.card2, borderColor: c.line }]}
    >
      <ScrollView
        ref={scroller}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.scroller}
        contentContainerStyle={styles.items}
      >
        <View ref={row} style={[styles.items, isMeasuring && styles.natural]}>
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
                  { paddingHorizontal: fit.padding },
                  fit.isEqual && styles.equal,
                  isMeasuring && styles.natural,
                  isChosen && { backgroundColor: c.accent },
                ]}
                pressedStyle={null}
              >
                <Txt
                  c={c}
                  size={isMeasuring ? FS.sm : FS.sm * fit.scale}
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

/** How wide each label is at full size, in its heavier face; that never changes. */
const labelWidths = new Map<string, number>();

/** Items with a label that was never drawn before are drawn once as wide as that; nobody sees it. */
function useFit(labels: readonly string[]) {
  const track = useRef<ComponentRef<typeof View>>(null);
  const row = useRef<ComponentRef<typeof View>>(null);
  const [fit, setFit] = useState(ROOMY);
  const isMeasuring = labels.some((label) => !labelWidths.has(label));
  const adapt = () => {
    const width = (track.current?.clientWidth ?? 0) - 2 * TRACK_PADDING;
    // What is hidden has no width; it gets one when it is shown.
    if (width <= 0 || !row.current) return;
    if (isMeasuring)
      labels.forEach((label, index) => {
        labelWidths.set(label, (row.current?.children[index]?.clientWidth ?? 0) + 1);
      });
    const next = fitOf(
      labels.map((label) => labelWidths.get(label) ?? 0),
      width,
    );
    // A new object, or it would not be drawn again as it fits.
    setFit((old) => (isMeasuring || !isSame(old, next) ? { ...next } : old));
  };
  // What is told of the layout may come late, when there are other labels.
  const newest = useRef(adapt);
  useLayoutEffect(() => {
    newest.current = adapt;
  });
  const all = labels.join("\n");
  // biome-ignore lint/correctness/useExhaustiveDependencies: for other labels, not for each draw.
  useLayoutEffect(() => newest.current(), [all]);
  return { track, row, isMeasuring, fit, adapt: () => newest.current() };
}

const isSame = (a: Fit, b: Fit): boolean =>
  a.scale === b.scale && a.padding === b.padding && a.isEqual === b.isEqual && a.scrolls === b.scrolls;

const styles = StyleSheet.create({
  track: { padding: TRACK_PADDING, borderWidth: 1, borderRadius: R.pill },
  scroller: { borderRadius: R.pill },
  items: { flexDirection: "row", flexGrow: 1 },
  item: { flexGrow: 1, minHeight: 38, justifyContent: "center", borderRadius: R.pill },
  equal: { flexBasis: 0 },
  natural: { flexGrow: 0, flexBasis: "auto", paddingHorizontal: 0 },
});
