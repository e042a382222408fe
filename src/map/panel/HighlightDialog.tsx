// For how many days a place shall stand out on the map.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Btn, Chip, Field, Popup, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { askNoMore, highlight, highlighting } from "./pointActions";

/**
 * Days offered as chips; any other number can be typed into the field.
 */
const PERIODS = [7, 14, 30, 90];
/**
 * Longest number the field takes, so 9999 days at most.
 */
const DIGITS = 4;

/**
 * Opens while a place is asked for in the highlighting state, which askForDays sets and askNoMore
 * or a started highlight clears. The chips and the field share one text, so a typed 14 lights the
 * chip of 14 days.
 */
export function HighlightDialog() {
  const c = usePalette();
  const { asked, isBusy } = useSource(highlighting);
  // Kept as text so that the field can be empty while someone types.
  const [text, setText] = useState("30");
  // An empty field gives 0, which keeps the save button disabled; "030" gives 30 and lights that
  // chip.
  const days = Number(text);
  return (
    <Popup open={asked !== null} onClose={askNoMore} testID="highlight-dialog">
      <Txt size={FS.lg} weight="800">
        {t("poi_highlight_title")}
      </Txt>
      <Txt weight="700" color={c.accent} numberOfLines={2}>
        {asked?.name}
      </Txt>
      <Txt size={FS.sm}>{t("poi_highlight_days_label")}</Txt>
      <View style={styles.periods}>
        {PERIODS.map((period) => (
          <Chip
            key={period}
            on={period === days}
            label={String(period)}
            onPress={() => setText(String(period))}
            style={styles.period}
          />
        ))}
      </View>
      <Field
        value={text}
        onChange={(typed) => setText(typed.replace(/\D/g, "").slice(0, DIGITS))}
        label={t("poi_highlight_days_label")}
        placeholder="30"
        keyboardType="number-pad"
        testID="highlight-days"
      />
      <View style={styles.answers}>
        <Btn title={t("poi_highlight_cancel")} onPress={askNoMore} />
        <Btn
          variant="primary"
          title={t("poi_highlight_save")}
          disabled={isBusy || !(days > 0)}
          onPress={() => highlight(days)}
          testID="highlight-save"
        />
      </View>
    </Popup>
  );
}

/**
 * The chips share the row equally, and the answers wrap when their words are too long for one
 * line.
 */
const styles = StyleSheet.create({
  periods: { flexDirection: "row", gap: SP.s2 },
  period: { flex: 1, justifyContent: "center" },
  answers: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end", gap: SP.s2 },
});
