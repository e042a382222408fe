/*
 * Sets how long the campaign runs, on which weekdays and at what hours. Chips and segments work
 * with string keys, so the form's numbers, null and booleans are turned into keys for display and
 * back again on change.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../../i18n/engine";
import { Card, Chip, Chips, Field, Labelled, Seg, Txt } from "../../../ui/kit";
import { FS, SP } from "../../../ui/theme";
import { switchDay } from "../form";
import { onlyDigits, type StepProps, useForm } from "./useForm";

const DAYS = [7, 14, 30, 90];
/**
 * Equals String(null), so a form whose days is null selects this chip without a special case; on
 * the way back the key has to be turned into null by hand, as Number("null") is NaN.
 */
const NO_END = "null";
/** From Monday on, Sunday is the last. */
const WEEK = ["1", "2", "3", "4", "5", "6", "0"] as const;

/**
 * An empty dow stands for the whole week, so all seven chips are on; with "135" Monday, Wednesday
 * and Friday are. Picking a length also sets startsAt to null, so a start held earlier is not kept
 * with the new length.
 */
export function WhenStep({ wizard }: StepProps) {
  // h0 and h1 are text of up to two digits once edited here. Choosing all day hides them but
  // patches allDay alone.
  const { days, dow, allDay, h0, h1 } = useForm(wizard);
  return (
    <Card>
      <Labelled caption={t("adc_when_long")}>
        <Chips
          items={[
            ...DAYS.map((n) => ({ key: String(n), label: t("adc_days_n", { n }) })),
            { key: NO_END, label: t("adc_no_end") },
          ]}
          value={String(days)}
          onChange={(next) => wizard.edit({ days: next === NO_END ? null : Number(next), startsAt: null })}
          testID="wizard-days"
        />
        <Txt size={FS.sm} dim>
          {t("adc_when_from_now")}
        </Txt>
      </Labelled>
      <Labelled caption={t("adc_dow")}>
        <View style={styles.week}>
          {WEEK.map((day) => (
            <Chip
              key={day}
              role="checkbox"
              aria-checked={dow === "" || dow.includes(day)}
              on={dow === "" || dow.includes(day)}
              label={t(`adc_dow_${day}`)}
              onPress={() => wizard.edit({ dow: switchDay(dow, day) })}
              testID={`wizard-dow-${day}`}
            />
          ))}
        </View>
      </Labelled>
      <Labelled caption={t("adc_hours")}>
        <Seg
          items={[
            { key: "all", label: t("adc_all_day") },
            { key: "part", label: t("adc_some_hours") },
          ]}
          value={allDay ? "all" : "part"}
          onChange={(next) => wizard.edit({ allDay: next === "all" })}
          testID="wizard-hours"
        />
        {!allDay && (
          <View style={styles.hours}>
            <Field
              label={`${t("adc_hours")} 1`}
              value={h0}
              onChange={(text) => wizard.edit({ h0: onlyDigits(text, 2) })}
              keyboardType="number-pad"
              style={styles.hour}
              testID="wizard-h0"
            />
            <Txt>–</Txt>
            <Field
              label={`${t("adc_hours")} 2`}
              value={h1}
              onChange={(text) => wizard.edit({ h1: onlyDigits(text, 2) })}
              keyboardType="number-pad"
              style={styles.hour}
              testID="wizard-h1"
            />
          </View>
        )}
      </Labelled>
    </Card>
  );
}

const styles = StyleSheet.create({
  week: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  hours: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  hour: { flex: 1, minWidth: 0 },
});
