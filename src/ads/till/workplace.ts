import { t } from "../../i18n/engine";
import type { CashierMe } from "./access";

/** For whom somebody works at a till, and as what. */
export const workplaceText = ({ advertiser, role }: Pick<CashierMe, "advertiser" | "role">): string =>
  [advertiser?.name, t(role === "admin" ? "cash_role_admin" : "cash_role_cashier")]
    .filter(Boolean)
    .join(" · ");
