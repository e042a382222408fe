// What a listing's card tells of its fields.
import { t } from "../../i18n/engine";
import { numberText } from "../../i18n/numberTexts";
import type { Listing, MarketAttr, MarketCategory } from "../api";
import { attrLabel, condLabel, unitText, valueLabel } from "../terms";

/** The server keeps 1 or 0, older listings hold what a switch sent. */
export const isYes = (value: unknown): boolean => /^(1|true)$/.test(String(value));

function valueText({ key, type, unit }: MarketAttr, value: unknown): string {
  if (type === "bool") return t(isYes(value) ? "mk_yes" : "mk_no");
  if (type === "enum") return valueLabel(key, String(value));
  // A year has no unit, and its digits stay together.
  if (type !== "num" || !unit) return String(value);
  const n = Number(value);
  return `${Number.isNaN(n) ? value : numberText(n)} ${unitText(unit)}`;
}

/** Without its category, which the server may have given up, each field shows as it is. */
const fieldsOf = (attrs: object, category: MarketCategory | null): readonly MarketAttr[] =>
  category?.attrs ??
  Object.keys(attrs).map((key) => ({
    key,
    type: "text",
    unit: undefined,
    values: undefined,
    req: undefined,
    filter: undefined,
  }));

export function detailsOf(
  { cond, attrs = {} }: Pick<Listing, "cond" | "attrs">,
  category: MarketCategory | null,
): readonly { key: string; label: string; value: string }[] {
  const rows = fieldsOf(attrs, category).flatMap((attr) => {
    const { key } = attr;
    const value = attrs[key];
    if (value === undefined || value === null || value === "") return [];
    return [{ key, label: attrLabel({ key, unit: undefined }), value: valueText(attr, value) }];
  });
  return cond ? [{ key: "cond", label: t("mk_cond"), value: condLabel(cond) }, ...rows] : rows;
}
