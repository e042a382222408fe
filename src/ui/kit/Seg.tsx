import { StyleSheet, View } from "react-native";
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

/** A choice of one out of a few. */
export function Seg<Key extends string>({ items, value, onChange, c: own, testID }: SegProps<Key>) {
  const c = usePalette(own);
  return (
    <View role="radiogroup" style={[styles.track, { backgroundColor: c.card2, borderColor: c.line }]}>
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
            style={[styles.item, isChosen && { backgroundColor: c.accent }]}
            pressedStyle={null}
          >
            <Txt
              c={c}
              size={FS.sm}
              weight={isChosen ? "800" : "600"}
              color={isChosen ? c.accentInk : c.muted}
              center
              fit={0.8}
            >
              {label}
            </Txt>
          </Tap>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  track: { flexDirection: "row", padding: 2, borderWidth: 1, borderRadius: R.pill },
  item: {
    flex: 1,
    minHeight: 38,
    justifyContent: "center",
    paddingHorizontal: SP.s2,
    borderRadius: R.pill,
  },
});
