// Before a trip: home, work and the nearest fuel, cash, food and the like, one touch away.
import { ScrollView, StyleSheet } from "react-native";
import { useSource } from "../../core/useSource";
import { emojiOf, labelOf } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { SP } from "../../ui/theme";
import { HomeWorkChips } from "../homework/HomeWorkChips";
import { chipCategory, mapCategories } from "../points/wanted";
import { toggleChip } from "./chipSearch";
import { MapChip } from "./MapChip";

const CHIP_CATS: readonly string[] = ["fuel", "money", "food", "shop_food", "pharmacy", "hotel", "parking"];

export const withEmoji = (cat: string): string => [emojiOf(cat), labelOf(cat)].filter(Boolean).join(" ");

export function ChipsRow({ top }: { top: number }) {
  const { open } = useNav();
  const isReady = useSource(mapCategories, (its) => its.isReady);
  const chosen = useSource(chipCategory);
  const cats = chosen && !CHIP_CATS.includes(chosen) ? [chosen, ...CHIP_CATS] : CHIP_CATS;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[styles.row, { top }]}
      contentContainerStyle={styles.chips}
      testID="map-chips"
    >
      <HomeWorkChips />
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
      {isReady && (
        <MapChip isQuiet label={t("chip_more")} onPress={() => open("catsall")} testID="chip-more" />
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { position: "absolute", left: 0, right: 0, flexGrow: 0 },
  chips: { gap: SP.s2, paddingHorizontal: SP.s3, paddingBottom: SP.s2 },
});
