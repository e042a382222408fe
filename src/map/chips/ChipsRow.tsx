// Before a trip: home, work and the nearest fuel, cash, food and the like, one touch away.
import { type ComponentRef, useEffect, useRef } from "react";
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
  const other = chosen && !CHIP_CATS.includes(chosen) ? chosen : null;
  const row = useRef<ComponentRef<typeof ScrollView>>(null);
  // It was chosen from the far end of the row, and stands at the near one.
  useEffect(() => {
    if (other) row.current?.scrollTo({ x: 0 });
  }, [other]);
  return (
    <ScrollView
      ref={row}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[styles.row, { top }]}
      contentContainerStyle={styles.chips}
      testID="map-chips"
    >
      <HomeWorkChips />
      {isReady &&
        [...(other ? [other] : []), ...CHIP_CATS].map((cat) => (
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
