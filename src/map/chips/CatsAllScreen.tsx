// Every category of points, to look for the nearest of one of them.
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { categoryList, type PoiCategory } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { Heading, Tap, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { openChip } from "./chipSearch";

/** Sections and categories keep the order of the list. */
function sections(all: readonly PoiCategory[]): readonly [name: string, its: readonly PoiCategory[]][] {
  // A Map gives its keys in the order they were first set, so a section stands where its first
  // category stood, even if others of it come much later in the list.
  const grouped = new Map<string, PoiCategory[]>();
  for (const category of all) {
    // An empty section name counts as none; all such categories share one section under the
    // translated word.
    const name = category.sect || t("chip_other");
    grouped.set(name, [...(grouped.get(name) ?? []), category]);
  }
  return [...grouped];
}

export function CatsAllScreen({ onDone }: { onDone: () => void }) {
  const c = usePalette();
  const all = sections(useSource(categoryList));
  // The screen is done first, then `openChip` closes the point's panel and starts the search.
  // Nothing here waits for the answer: it arrives in `chipSearch`, which does not depend on this
  // screen.
  const choose = (key: string) => {
    onDone();
    openChip(key);
  };
  return all.map(([name, categories]) => (
    <View key={name} style={styles.section}>
      <Heading title={name} />
      <View style={styles.cells}>
        {categories.map(({ key, label, emoji }) => (
          <Tap
            key={key}
            onPress={() => choose(key)}
            testID={`cat-${key}`}
            style={[styles.half, styles.cell, { backgroundColor: c.card, borderColor: c.line }]}
          >
            <Txt size={FS.xl}>{emoji}</Txt>
            <Txt size={FS.sm} weight="600" numberOfLines={2} style={styles.label}>
              {label}
            </Txt>
          </Tap>
        ))}
        {categories.length % 2 === 1 && <View style={styles.half} />}
      </View>
    </View>
  ));
}

/**
 * With a basis of 45% two cells fit in a row and a third wraps, while growing fills what is left.
 * Of five categories the last would therefore stretch over the whole row; the empty half put after
 * an odd number keeps it as wide as the others.
 */
const styles = StyleSheet.create({
  section: { gap: SP.s2 },
  cells: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  half: { flexGrow: 1, flexBasis: "45%" },
  cell: {
    minHeight: 56,
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s2,
    paddingVertical: SP.s1,
    paddingHorizontal: SP.s2,
    borderWidth: 1,
    borderRadius: R.md,
  },
  // A browser would let the longest word widen it.
  label: { flex: 1, minWidth: 0 },
});
