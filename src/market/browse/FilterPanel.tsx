/*
 * Draws the inputs that narrow a market search: a price range, the item's condition and the
 * attributes of the chosen category. An edit goes straight into the shared wishes through wish()
 * and comes back as the value to show, so the inputs hold no state of their own. Text stays as
 * typed here; filterFor turns it into numbers or refuses it when a search is made. Which attribute
 * input is drawn follows the attribute's type, and two-sided ones share one pair of fields with
 * the price.
 */
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Btn, Card, Chips, Field, Labelled, Pair, Txt } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { type AttrFilter, CONDS, type MarketAttr, type MarketCategory } from "../api";
import { catOf } from "../categories";
import { found } from "../lists";
import { attrLabel, valueLabel } from "../terms";
import { resetFilters, wish, wishes } from "./search";

/**
 * These limits count typed characters, not digits: "1 000 000" takes 9 of the 12 a price may have.
 */
const PRICE_CHARS = 12;
const NUMBER_CHARS = 10;
const TEXT_CHARS = 60;

/** Nothing is looked for while it is filled in: "Apply" does that. */
export function FilterPanel({ categories }: { categories: readonly MarketCategory[] | null }) {
  // The whole attrs record is needed here because wish() replaces attrs as one value. The edit of
  // one attribute therefore spreads the others in, or they would be lost.
  const { cat, cond, priceFrom, priceTo, attrs } = useSource(wishes);
  const category = catOf(categories, cat);
  return (
    <Card>
      <Labelled caption={t("mk_price")}>
        <Range
          min={priceFrom}
          max={priceTo}
          onChange={(min, max) => wish({ priceFrom: min, priceTo: max })}
          maxLength={PRICE_CHARS}
          label={t("mk_price")}
          testID="market-price"
        />
      </Labelled>
      {category?.cond && (
        <Labelled caption={t("mk_cond")}>
          <Chips
            items={withAny(CONDS.map((key) => ({ key, label: t(`mk_cond_${key}`) })))}
            value={cond}
            onChange={(key) => wish({ cond: key })}
            testID="market-cond"
          />
        </Labelled>
      )}
      {category?.attrs
        .filter(({ filter }) => filter)
        .map((attr) => (
          <Labelled key={attr.key} caption={attrLabel(attr)}>
            <AttrFilterInput
              attr={attr}
              value={attrs[attr.key]}
              onChange={(value) => wish({ attrs: { ...attrs, [attr.key]: value } })}
            />
          </Labelled>
        ))}
      {!category && (
        <Txt size={FS.sm} dim>
          {t("mk_filters_cat")}
        </Txt>
      )}
      <Pair>
        <Btn
          block
          variant="primary"
          title={t("mk_apply")}
          onPress={() => void found.load()}
          testID="market-apply"
        />
        <Btn block title={t("mk_reset")} onPress={resetFilters} testID="market-reset" />
      </Pair>
    </Card>
  );
}

interface Choice {
  key: string;
  label: string;
}

/**
 * Puts "any" before the choices under the empty key, which is also how wishes store an unset
 * filter. Choosing it clears the filter, and activeFilters stops counting it.
 */
const withAny = (choices: readonly Choice[]): readonly Choice[] => [
  { key: "", label: t("mk_any") },
  ...choices,
];

interface AttrFilterInputProps {
  attr: MarketAttr;
  /**
   * Undefined until the attribute is first filled in, as attrs starts empty and is emptied again
   * with a new category.
   */
  value: AttrFilter | undefined;
  onChange: (value: AttrFilter) => void;
}

function AttrFilterInput({ attr, value, onChange }: AttrFilterInputProps) {
  const { key, type, values = [] } = attr;
  const testID = `market-a-${key}`;
  // Splits the stored value by its shape, so that each control gets one it can show. "diesel"
  // gives text "diesel" and an empty range; { min: "2010" } gives empty text and that range;
  // undefined gives both empty.
  const [text, range] = typeof value === "object" ? ["", value] : [value ?? "", {}];
  switch (type) {
    case "num":
      return (
        <Range
          min={range.min}
          max={range.max}
          onChange={(min, max) => onChange({ min, max })}
          maxLength={NUMBER_CHARS}
          label={attrLabel(attr)}
          testID={testID}
        />
      );
    case "enum":
    // Yes and no are kept as the strings "1" and "0". Both are non-empty, so "no" counts as a set
    // filter and differs from "any".
    case "bool": {
      const choices =
        type === "enum"
          ? values.map((its) => ({ key: its, label: valueLabel(key, its) }))
          : [
              { key: "1", label: t("mk_yes") },
              { key: "0", label: t("mk_no") },
            ];
      return <Chips items={withAny(choices)} value={text} onChange={onChange} testID={testID} />;
    }
    // Types not named above are typed as free text and stored as a plain string.
    default:
      return (
        <Field
          value={text}
          onChange={onChange}
          maxLength={TEXT_CHARS}
          label={attrLabel(attr)}
          testID={testID}
        />
      );
  }
}

interface RangeProps {
  min?: string | undefined;
  max?: string | undefined;
  /**
   * Gets both bounds each time, since the receivers store them as a pair.
   */
  onChange: (min: string, max: string) => void;
  maxLength: number;
  /** What is measured. */
  label: string;
  testID: string;
}

/**
 * Each field sends its own new text together with the other bound as last drawn. Typing 2010 as
 * the lower year while the upper is empty calls onChange("2010", ""). The defaults turn a missing
 * bound into the empty string, so a Field has text to show from the start.
 */
function Range({ min = "", max = "", onChange, maxLength, label, testID }: RangeProps) {
  return (
    <View style={styles.range}>
      <Field
        value={min}
        onChange={(typed) => onChange(typed, max)}
        placeholder={t("mk_from")}
        label={`${label}, ${t("mk_from")}`}
        maxLength={maxLength}
        keyboardType="decimal-pad"
        style={styles.bound}
        testID={`${testID}-min`}
      />
      <Field
        value={max}
        onChange={(typed) => onChange(min, typed)}
        placeholder={t("mk_to")}
        label={`${label}, ${t("mk_to")}`}
        maxLength={maxLength}
        keyboardType="decimal-pad"
        style={styles.bound}
        testID={`${testID}-max`}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  range: { flexDirection: "row", gap: SP.s2 },
  bound: { flex: 1, minWidth: 0 },
});
