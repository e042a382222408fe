/*
 * Lays the palette out as a radio group in rows and reports the tapped colour to its owner, which
 * passes the new choice back as `chosen`. The border is there for each swatch and merely turns
 * transparent when not chosen, so the ring moves without shifting the layout.
 */
import { StyleSheet, View } from "react-native";
import { Tap } from "../../ui/kit";
import { SP, SWATCHES, TAP, usePalette } from "../../ui/theme";

/**
 * Rows are spread by `space-between`, so a last row with fewer colours would not line up with the
 * columns above.
 */
const COLUMNS = 6;

interface SwatchesProps {
  /** Has a ring around it. */
  chosen: string | null;
  onChoose: (colour: string) => void;
}

/** The colours to pick from. */
export function Swatches({ chosen, onChoose }: SwatchesProps) {
  const c = usePalette();
  // For 14 colours this makes three rows, of 6, 6 and 2, since `slice` stops at the end of the
  // list.
  const rows = Array.from({ length: Math.ceil(SWATCHES.length / COLUMNS) }, (_, row) =>
    SWATCHES.slice(row * COLUMNS, (row + 1) * COLUMNS),
  );
  return (
    <View role="radiogroup" style={styles.grid}>
      {rows.map((colours) => (
        <View key={colours[0]} style={styles.row}>
          {colours.map((colour) => (
            <Tap
              key={colour}
              role="radio"
              aria-checked={colour === chosen}
              label={colour}
              onPress={() => onChoose(colour)}
              style={[styles.swatch, { borderColor: colour === chosen ? c.ink : "transparent" }]}
              testID={`swatch-${colour.slice(1)}`}
            >
              <View style={[styles.disc, { backgroundColor: colour }]} />
            </Tap>
          ))}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { gap: SP.s1 },
  row: { flexDirection: "row", justifyContent: "space-between" },
  swatch: {
    width: TAP,
    height: TAP,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 3,
    borderRadius: TAP / 2,
  },
  disc: { width: TAP - 10, height: TAP - 10, borderRadius: TAP / 2 },
});
