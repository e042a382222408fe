/*
 * Sets the least gap between showings and the limits on their number, and for a coupon its own
 * counts too. The count fields are drawn from tables, whose names are both the keys read from the
 * form and the keys of the patch.
 */
import { t } from "../../../i18n/engine";
import { Card, Chips, Field, Labelled, Txt } from "../../../ui/kit";
import { FS } from "../../../ui/theme";
import { onlyDigits, type StepProps, useForm } from "./useForm";

const GAPS_MIN = [15, 30, 60, 180, 1440];
const DAY_MIN = 1440;

/**
 * Picks the unit by size: 30 stays minutes, 180 becomes 3 hours, and 1440 or more reads as once a
 * day.
 */
function gapText(minutes: number): string {
  if (minutes < 60) return t("adc_min_n", { n: minutes });
  return minutes < DAY_MIN ? t("adc_hour_n", { n: minutes / 60 }) : t("adc_once_day");
}

/**
 * The const assertion keeps the names literal, so form[name] type-checks in Counts.
 */
const COUNTS = [
  { name: "capDay", caption: "adc_cap_day" },
  { name: "capTotal", caption: "adc_cap_total" },
  { name: "capUser", caption: "adc_cap_user", digits: 1 },
] as const;
const COUPON_COUNTS = [
  { name: "cpnTotal", caption: "adc_cpn_total" },
  { name: "cpnUser", caption: "adc_cpn_user", digits: 1 },
  { name: "ttl", caption: "adc_cpn_ttl", digits: 4 },
] as const;

export function MuchStep({ wizard }: StepProps) {
  const { kind, gapMin } = useForm(wizard);
  return (
    <>
      <Card>
        <Counts wizard={wizard} counts={COUNTS} />
        <Labelled caption={t("adc_gap")}>
          <Chips
            items={GAPS_MIN.map((each) => ({ key: String(each), label: gapText(each) }))}
            value={String(gapMin)}
            onChange={(next) => wizard.edit({ gapMin: Number(next) })}
            testID="wizard-gap"
          />
        </Labelled>
      </Card>
      {kind === "coupon" && (
        <Card>
          <Counts wizard={wizard} counts={COUPON_COUNTS} />
        </Card>
      )}
      <Txt size={FS.sm} dim>
        {t("adc_price_note")}
      </Txt>
    </>
  );
}

/**
 * Rows without digits pass undefined, which makes onlyDigits use its default of 9. With digits 1,
 * typing 25 into capUser stores 2.
 */
function Counts({ wizard, counts }: StepProps & { counts: typeof COUNTS | typeof COUPON_COUNTS }) {
  const form = useForm(wizard);
  return counts.map(({ name, caption, ...most }) => (
    <Field
      key={name}
      caption={t(caption)}
      value={form[name]}
      onChange={(text) =>
        wizard.edit({ [name]: onlyDigits(text, "digits" in most ? most.digits : undefined) })
      }
      keyboardType="number-pad"
      testID={`wizard-${name}`}
    />
  ));
}
