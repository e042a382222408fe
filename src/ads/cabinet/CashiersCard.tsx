import { useState } from "react";
import { failed } from "../../core/server";
import { useSource } from "../../core/useSource";
import { t } from "../../i18n/engine";
import { Card, Heading, type Said, Seg, StatusLine, Txt, usePress } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { InvitationQr } from "../../ui/widgets/InvitationQr";
import { coupons } from "../coupons/wallet";
import { cashierInvite, type Invitation } from "../till/api";

const ROLES = ["cashier", "admin"] as const;

/** Where a business makes the people at its till cashiers. */
export function CashiersCard() {
  const [role, setRole] = useState<(typeof ROLES)[number]>("cashier");
  const [invitation, setInvitation] = useState<Invitation | null>(null);
  const { isBusy, said, run } = usePress();
  const off = useSource(coupons, ({ value }) => value?.off);
  async function invite(): Promise<Said | null> {
    const reply = await cashierInvite({ role });
    if (failed(reply)) return { text: t("cash_invite_err"), tone: "danger" };
    setInvitation(reply);
    return null;
  }
  return (
    <Card testID="adcab-cashiers">
      <Heading icon="users" title={t("adc_cash_title")} />
      <Txt size={FS.sm} dim>
        {t("adc_cash_hint")}
      </Txt>
      <Seg
        items={ROLES.map((key) => ({ key, label: t(`adc_role_${key}`) }))}
        value={role}
        onChange={(next) => {
          setRole(next);
          setInvitation(null);
        }}
        testID="adcab-role"
      />
      <InvitationQr
        invitation={invitation && { url: invitation.url, untilMs: invitation.expires_at }}
        off={off}
        title={t("cash_invite_btn")}
        again={t("cash_invite_new")}
        hint={t("cash_invite_hint")}
        isBusy={isBusy}
        onMake={() => void run(invite)}
        testID="adcab-invite"
      />
      <StatusLine {...said} />
    </Card>
  );
}
