/*
 * Offers the map's styles one group at a time, the free ones or those of MapTiler. The chosen
 * style comes from mapChoices and a press on a chip sets another, while the group on view is state
 * of this card alone. Looking through the other group therefore changes the chips and the note
 * beneath them, but not the chosen style.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { mark } from "../../core/featureMarks";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Card, Chip, Seg, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { mapChoices } from "../style/mapChoices";
import { isPaid, labelOf, ORDER, type StyleId, setCurrent, tierOf } from "../style/mapStyles";

export function StyleCard() {
  const c = usePalette();
  const chosen = useSource(mapChoices, (its) => its.style);
  /** Only what is listed; until the user looks at the others, the chosen style's own. */
  const [shown, setShown] = useState<ReturnType<typeof tierOf> | null>(null);
  // Follows the chosen style until a group is pressed; from then on the pressed one stays while
  // the card is mounted.
  const group = shown ?? tierOf(chosen);
  // Dashed and faded, for paid styles that are not chosen; the chosen one keeps just the accent
  // colour.
  const paid = [styles.paid, { borderColor: c.accentPaid }];
  const choose = (id: StyleId) => {
    mark("map_style");
    void setCurrent(id);
  };
  return (
    <Card>
      <Seg
        items={[
          { key: "free", label: t("map_group_free") },
          { key: "maptiler", label: `MapTiler · ${t("map_paid")}` },
        ]}
        value={group}
        onChange={setShown}
        testID="map-group"
      />
      <View role="radiogroup" style={styles.chips}>
        {ORDER.filter((id) => tierOf(id) === group).map((id) => (
          <Chip
            key={id}
            role="radio"
            aria-checked={id === chosen}
            on={id === chosen}
            label={labelOf(id)}
            {...(isPaid(id) && { color: c.accentPaid, style: id !== chosen && paid })}
            onPress={() => choose(id)}
            testID={`map-style-${id}`}
          />
        ))}
      </View>
      <Txt size={FS.cap} dim>
        {t(`map_note_${group}`)}
      </Txt>
    </Card>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2, paddingVertical: SP.s1 },
  paid: { backgroundColor: "transparent", borderStyle: "dashed", opacity: 0.72 },
});
