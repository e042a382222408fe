/*
 * Draws one allowance: label and figures, a bar, and what is left. Use beyond the cap leaves 0,
 * never a negative number.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { ProgressBar, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";

/**
 * In percent, compared after rounding: 895 of 1000 is 89.5, becomes 90 and already turns the bar
 * to the danger colour.
 */
const NEARLY_ALL = 90;

interface UsageRowProps {
  label: string;
  used?: number;
  cap: number;
  unit: string;
  /** Counted by the month, not by the day. */
  monthly?: boolean;
}

/** How much of an allowance is used up. */
export function UsageRow({ label, used = 0, cap, unit, monthly }: UsageRowProps) {
  const c = usePalette();
  // A cap of 0 is divided as 1, which avoids NaN for 0 of 0. The result may pass 100.
  const percent = Math.round((100 * used) / (cap || 1));
  return (
    <View style={styles.row}>
      <View style={styles.head}>
        <Txt weight="700" style={styles.label}>
          {label}
        </Txt>
        <Txt size={FS.sm} dim>
          {`${used} / ${cap} ${unit}`}
        </Txt>
      </View>
      <ProgressBar share={percent / 100} color={percent >= NEARLY_ALL ? c.danger : c.accent} label={label} />
      <Txt size={FS.sm} dim>
        {t(monthly ? "an_left_month" : "an_left_today", { n: Math.max(0, cap - used), unit })}
      </Txt>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: SP.s1 },
  head: { flexDirection: "row", alignItems: "flex-end", gap: SP.s3 },
  label: { flex: 1 },
});
