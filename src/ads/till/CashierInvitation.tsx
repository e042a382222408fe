import { useState } from "react";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { t } from "../../i18n/engine";
import { type Said, usePress } from "../../ui/kit";
import { InvitationQr } from "../../ui/widgets/InvitationQr";
import { cashierInvite, type Invitation } from "./api";

interface CashierInvitationProps {
  /** As what, or at which till. */
  as: Parameters<typeof cashierInvite>[0];
  testID: string;
}

/** A code for the camera of somebody who is to work at a till. Give it a `key` where `as` can change. */
export function CashierInvitation({ as, testID }: CashierInvitationProps) {
  const [invitation, setInvitation] = useState<Invitation | null>(null);
  const { isBusy, said, run, hush } = usePress();
  async function invite(): Promise<Said | null> {
    const reply = await cashierInvite(as);
    if (failed(reply)) return { text: t("cash_invite_err"), tone: "danger" };
    setInvitation(reply);
    return null;
  }
  return (
    <>
      <InvitationQr
        invitation={invitation && { url: invitation.url, untilMs: invitation.expires_at }}
        title={t("cash_invite_btn")}
        again={t("cash_invite_new")}
        hint={t("cash_invite_hint")}
        isBusy={isBusy}
        onMake={() => void run(invite)}
        testID={testID}
      />
      <SendSaid said={said} onSignedIn={hush} />
    </>
  );
}
