import { StyleSheet, View } from "react-native";
import { ICON_NAMES, Icon } from "../../../ui/icons/Icon";
import { Card, Txt } from "../../../ui/kit";
import { type Palette, R, SP, SWATCHES } from "../../../ui/theme";

export function IconsPart({ c }: { c: Palette }) {
  return (
    <>
      <Card c={c}>
        <Txt c={c} weight="800">{`${ICON_NAMES.length} icons`}</Txt>
        <View style={styles.grid}>
          {ICON_NAMES.map((name) => (
            <View key={name} style={styles.cell}>
              <Icon name={name} color={c.ink} size={28} />
              <Txt c={c} size={10} dim center numberOfLines={1}>
                {name}
              </Txt>
            </View>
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
            <View key={name} style={styles.cell}>
              <View style={[styles.swatch, { backgroundColor: colour, borderColor: c.line }]} />
              <Txt c={c} size={10} dim center numberOfLines={1}>
                {name}
              </Txt>
            </View>
          ))}
        </View>
        <Txt c={c} weight="800">
          Colours to pick from
        </Txt>
        <View style={styles.grid}>
          {SWATCHES.map((colour) => (
            <View key={colour} style={[styles.swatch, { backgroundColor: colour, borderColor: c.line }]} />
          ))}
        </View>
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  cell: { width: 68, alignItems: "center", gap: SP.s1, paddingVertical: SP.s1 },
  sizes: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  swatch: { width: 44, height: 44, borderRadius: R.sm, borderWidth: 1 },
});
