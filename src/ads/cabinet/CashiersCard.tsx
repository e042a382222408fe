/*
 * Lets a business choose a role, cashier or admin, and shows the invitation for it.
 */
import { useState } from "react";
import { t } from "../../i18n/engine";
import { Card, Heading, Seg, Txt } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { CashierInvitation } from "../till/CashierInvitation";

const ROLES = ["cashier", "admin"] as const;

/** Where a business makes the people at its till cashiers. */
export function CashiersCard() {
  const [role, setRole] = useState<(typeof ROLES)[number]>("cashier");
  // The role is also the invitation's key: switching roles mounts a new one, so no state of the
  // former role's invitation carries over.
  return (
    <Card testID="adcab-cashiers">
      <Heading icon="users" title={t("adc_cash_title")} />
      <Txt size={FS.sm} dim>
        {t("adc_cash_hint")}
      </Txt>
      <Seg
        items={ROLES.map((key) => ({ key, label: t(`adc_role_${key}`) }))}
        value={role}
        onChange={setRole}
        testID="adcab-role"
      />
      <CashierInvitation key={role} as={{ role }} testID="adcab-invite" />
    </Card>
  );
}
