import { numberText } from "../i18n/numberTexts";

/** A sum with its currency, baht where none is named: "1,284.5 ฿". Without a sum it is empty. */
export function money(amount: number | undefined, cur = "THB"): string {
  return amount === undefined ? "" : `${numberText(amount)} ${cur === "THB" ? "฿" : cur}`;
}
