/*
 * Lays out the icons with their names, one icon in several sizes, the colours of the given palette
 * and the colours to pick from. Icons and colours come from the lists the app itself uses, so a
 * new one appears here by itself. The two grids with names share one kind of cell, whose width
 * follows the window; the colours to pick from simply wrap.
 */
import type { ReactNode } from "react";
import { StyleSheet, useWindowDimensions, View } from "react-native";
import { ICON_NAMES, Icon } from "../../../ui/icons/Icon";
import { Card, Txt } from "../../../ui/kit";
import { type Palette, R, SP, SWATCHES } from "../../../ui/theme";

/** Room for the longest name. */
const LEAST_CELL = 72;

export function IconsPart({ c }: { c: Palette }) {
  return (
    <>
      <Card c={c}>
        <Txt c={c} weight="800">{`${ICON_NAMES.length} icons`}</Txt>
        <View style={styles.grid}>
          {ICON_NAMES.map((name) => (
            <Cell key={name} name={name} c={c}>
              <Icon name={name} color={c.ink} size={28} />
            </Cell>
          ))}
        </View>
        <View style={styles.sizes}>
          {[14, 22, 44].map((size) => (
            <Icon key={size} name="route" color={c.accent} size={size} />
          ))}
        </View>
      </Card>
      <Card c={c}>
        <Txt c={c} weight="800">
          Palette
        </Txt>
        <View style={styles.grid}>
          {Object.entries(c).map(([name, colour]) => (
            <Cell key={name} name={name} c={c}>
              <Swatch colour={colour} c={c} />
            </Cell>
          ))}
        </View>
      </Card>
      <Card c={c}>
        <Txt c={c} weight="800">
          Colours to pick from
        </Txt>
        <View style={styles.swatches}>
          {SWATCHES.map((colour) => (
            <Swatch key={colour} colour={colour} c={c} />
          ))}
        </View>
      </Card>
    </>
  );
}

function Cell({ name, c, children }: { name: string; c: Palette; children: ReactNode }) {
  // Rounded down, so that a cell gets wider than LEAST_CELL rather than narrower. If SP.s4 were
  // 16, a window of 390 would leave 326, which holds 4 columns of 25% each.
  const columns = Math.floor((useWindowDimensions().width - 4 * SP.s4) / LEAST_CELL);
  return (
    <View style={[styles.cell, { width: `${100 / columns}%` }]}>
      {children}
      <Txt c={c} size={10} dim center numberOfLines={1}>
        {name}
      </Txt>
    </View>
  );
}

/**
 * The border keeps a swatch visible when its colour is the same as that of the card behind it.
 */
const Swatch = ({ colour, c }: { colour: string; c: Palette }) => (
  <View style={[styles.swatch, { backgroundColor: colour, borderColor: c.line }]} />
);

/**
 * The grid has a gap between its rows only: the cells together take up the whole width, and a gap
 * between columns would push the last one into the next line.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: "row", flexWrap: "wrap", rowGap: SP.s2 },
  cell: { alignItems: "center", gap: SP.s1, paddingVertical: SP.s1 },
  sizes: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  swatches: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  swatch: { width: 42, height: 42, borderRadius: R.sm, borderWidth: 1 },
});
