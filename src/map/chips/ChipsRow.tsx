// Before a trip: home, work and the nearest fuel, cash, food and the like, one touch away.
import { type ComponentRef, useEffect, useRef } from "react";
import { ScrollView, StyleSheet, useWindowDimensions, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { categoryList, emojiOf, labelOf } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { SP } from "../../ui/theme";
import { HomeWorkChips } from "../homework/HomeWorkChips";
import { chipCategory } from "../points/wanted";
import { toggleChip } from "./chipSearch";
import { MapChip } from "./MapChip";

/**
 * Also their order in the row. They stay even if another category is chosen.
 */
const CHIP_CATS: readonly string[] = ["fuel", "money", "food", "shop_food", "pharmacy", "hotel", "parking"];

/** So much of its neighbour is seen beside the chosen one. */
const PEEK = 40;

/**
 * A missing emoji or label is dropped together with its space.
 */
export const withEmoji = (cat: string): string => [emojiOf(cat), labelOf(cat)].filter(Boolean).join(" ");

export function ChipsRow({ top }: { top: number }) {
  const { open } = useNav();
  // Labels and emojis come from the category list, so these chips wait for it; home and work do
  // not.
  const isReady = useSource(categoryList).length > 0;
  const chosen = useSource(chipCategory);
  // A category from outside the row gets a chip in front: with "temple" chosen there are eight,
  // "temple" at 0 and "fuel" at 1.
  const cats = chosen && !CHIP_CATS.includes(chosen) ? [chosen, ...CHIP_CATS] : CHIP_CATS;
  // With nothing chosen this is -1, for which the effect finds no chip and leaves the row alone.
  const place = cats.indexOf(chosen ?? "");
  const { width } = useWindowDimensions();
  const row = useRef<ComponentRef<typeof ScrollView>>(null);
  const all = useRef<ComponentRef<typeof View>>(null);
  // Holds the category chips and nothing else, so that `place` in `cats` is also the place among
  // its children.
  const chips = useRef<ComponentRef<typeof View>>(null);
  // It may have been chosen among all categories, while its chip is out of sight.
  // biome-ignore lint/correctness/useExhaustiveDependencies: another one may stand in the same place.
  useEffect(() => {
    // Rectangles are measured from the window's edge, which is the row's edge too, so a chip
    // wholly between 0 and `width` needs no scrolling. The content's own x moves with the scroll,
    // and subtracting it gives the place within the content: a chip at 500 with the content at
    // -100 lies at 600, and the row scrolls to 560.
    const chip = chips.current?.children[place]?.getBoundingClientRect();
    if (!chip || !all.current || (chip.left >= 0 && chip.right <= width)) return;
    row.current?.scrollTo({ x: chip.x - all.current.getBoundingClientRect().x - PEEK });
  }, [chosen, place, width]);
  return (
    <ScrollView
      ref={row}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[styles.row, { top }]}
      testID="map-chips"
    >
      <View ref={all} style={[styles.chips, styles.all]}>
        <HomeWorkChips />
        <View ref={chips} style={styles.chips}>
          {isReady &&
            cats.map((cat) => (
              <MapChip
                key={cat}
                label={withEmoji(cat)}
                isOn={cat === chosen}
                onPress={() => toggleChip(cat)}
                testID={`chip-${cat}`}
              />
            ))}
        </View>
        {isReady && (
          <MapChip isQuiet label={t("chip_more")} onPress={() => open("catsall")} testID="chip-more" />
        )}
      </View>
    </ScrollView>
  );
}

/**
 * The side padding belongs to the content, not to the row, so chips slide up to the screen's edge.
 */
const styles = StyleSheet.create({
  row: { position: "absolute", left: 0, right: 0, flexGrow: 0 },
  chips: { flexDirection: "row", gap: SP.s2 },
  all: { paddingHorizontal: SP.s3, paddingBottom: SP.s2 },
});
