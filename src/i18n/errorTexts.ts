import { hasReason, type Refusal } from "../core/asking/server";
import { type TextKey, t } from "./engine";

type Row = TextKey | ((refusal: Refusal<Record<string, unknown>>) => string);

/**
 * What a feature says of a reply that it cannot use: one row for each reason that the server gives. "net" is the
 * row for all that has no reason of the server's own; `other` may be another feature's table. Whoever has to sign in is
 * told so even without a row.
 */
export function errorTexts(rows: Readonly<Record<string, Row>>, other: Row = "sf_err_other") {
  const first: Readonly<Record<string, Row>> =
    typeof other === "string" ? { login_required: "sf_err_login" } : {};
  const known = new Map(Object.entries({ ...first, ...rows }));
  return (reply: { readonly error?: string | undefined } | null): string => {
    const its = { error: "", ...reply } as Refusal<Record<string, unknown>>;
    const row = known.get(its.error) ?? (hasReason(its) ? other : (known.get("net") ?? "net_err"));
    return typeof row === "function" ? row(its) : t(row);
  };
}
