/*
 * Asks for the kind of campaign, its name and, for a coupon, what the coupon is worth. Values come
 * from the form through useForm and go back through wizard.edit; the choices of kind and vk decide
 * which fields are drawn.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../../i18n/engine";
import { Card, Field, Labelled, Seg, Txt } from "../../../ui/kit";
import { FS, SP } from "../../../ui/theme";
import { withKind } from "../form";
import { type StepProps, useForm } from "./useForm";

const KINDS = ["place", "coupon"] as const;
const VALUES = ["pct", "fixed", "gift", "price"] as const;

/**
 * The kind can be switched while id is null; once there is an id it is shown as plain text. The
 * switch goes through withKind with the whole form, so what else changes with the kind is decided
 * there and not here.
 */
export function WhatStep({ wizard }: StepProps) {
  const form = useForm(wizard);
  const { id, kind, name } = form;
  return (
    <Card>
      <Labelled caption={t("adc_what_kind")}>
        {id === null ? (
          <Seg
            items={KINDS.map((key) => ({ key, label: t(`adc_kind_${key}`) }))}
            value={kind}
            onChange={(next) => wizard.edit(withKind(form, next))}
            testID="wizard-kind"
          />
        ) : (
          <Txt weight="700">{t(`adc_kind_${kind}`)}</Txt>
        )}
        <Txt size={FS.sm} dim>
          {t(`adc_kind_${kind}_hint`)}
        </Txt>
      </Labelled>
      <Field
        caption={t("adc_name")}
        placeholder={t("adc_name_ph")}
        value={name}
        onChange={(text) => wizard.edit({ name: text })}
        maxLength={80}
        testID="wizard-name"
      />
      {kind === "coupon" && <CouponValue wizard={wizard} />}
    </Card>
  );
}

/**
 * The value of vk picks the fields: gift has no amount, pct has an amount without a currency,
 * fixed and price have both. Amounts are stored as typed, since the decimal pad is a keyboard hint
 * and not a filter. The currency is cut after upper-casing, which can lengthen a text; "euro"
 * becomes "EUR".
 */
function CouponValue({ wizard }: StepProps) {
  const { vk, vn, cur, minCheck } = useForm(wizard);
  return (
    <>
      <Labelled caption={t("adc_cpn_value")}>
        <Seg
          items={VALUES.map((key) => ({ key, label: t(`adc_vk_${key}`) }))}
          value={vk}
          onChange={(next) => wizard.edit({ vk: next })}
          testID="wizard-vk"
        />
        {vk !== "gift" && (
          <View style={styles.row}>
            <Field
              label={t("adc_cpn_value")}
              placeholder={vk === "pct" ? "10" : "100"}
              value={vn}
              onChange={(text) => wizard.edit({ vn: text })}
              keyboardType="decimal-pad"
              style={styles.value}
              testID="wizard-vn"
            />
            {vk !== "pct" && (
              <Field
                label="THB"
                value={cur}
                onChange={(text) => wizard.edit({ cur: text.toUpperCase().slice(0, 3) })}
                autoCapitalize="none"
                maxLength={3}
                style={styles.currency}
                testID="wizard-cur"
              />
            )}
          </View>
        )}
      </Labelled>
      <Field
        caption={t("adc_cpn_min_check")}
        placeholder={t("adc_optional")}
        value={minCheck}
        onChange={(text) => wizard.edit({ minCheck: text })}
        keyboardType="decimal-pad"
        testID="wizard-min-check"
      />
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: SP.s2 },
  value: { flex: 1, minWidth: 0 },
  currency: { width: 84 },
});
