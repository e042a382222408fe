/*
 * Takes an invitation from its link to an open till. The token handed over with the navigation
 * first fetches what is offered, then the same token accepts it. Whoever is not signed in gets the
 * sign-in form in place of the button, and the offer stays on the screen meanwhile. After
 * acceptance the kept access is renewed before the till opens.
 */
import { useState } from "react";
import { LoginScreen } from "../../account/signIn/LoginScreen";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { cashierInviteHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import { Btn, Card, type Said, ScreenState, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";
import { access, refresh, renew } from "./access";
import { cashierInviteAccept, cashierInviteInfo, type InviteInfo } from "./api";

/**
 * Serves both steps, since an invitation can expire or be used between being shown and being
 * accepted.
 */
const errText = errorTexts(
  { not_found: "cashinv_err_not_found", expired: "cashinv_err_expired", used: "cashinv_err_used" },
  "net_err",
);

/** Somebody was invited to work at a till, and opened the link. */
export function CashierInviteScreen() {
  const token = useHandoff(cashierInviteHandoff);
  return token ? <Invited token={token} /> : null;
}

function Invited({ token }: { token: string }) {
  // The initialiser runs once per mount; a loader made in the render itself would be a new one
  // each time. It keeps the token it was made with.
  const [info] = useState(() => createLoader<InviteInfo>({ ask: () => cashierInviteInfo(token) }));
  const { value, error } = useLoaded(info);
  // A value goes before an error, so an offer that has loaded is not replaced by a failure.
  if (value) return <Offer token={token} {...value} />;
  if (!error) return <ScreenState busy />;
  return <ScreenState icon="ticket" text={errText(error)} testID="cashinv-failed" />;
}

function Offer({
  token,
  advertiser_name,
  role,
  all_outlets,
  outlet_names = [],
}: InviteInfo & { token: string }) {
  const c = usePalette();
  const { close, open } = useNav();
  const isSignedIn = useSource(signedIn);
  const { isBusy, said, run, hush } = usePress();
  // Tells whether the invitation has already taken effect, by asking for the access anew. A value
  // that is not fresh proves nothing, as it may date from before the press; a fresh one has to
  // match both the role and the advertiser offered.
  async function isLetIn(): Promise<boolean> {
    await refresh(true);
    const { value, isFresh } = access.read();
    return isFresh && value?.role === role && value?.advertiser?.name === advertiser_name;
  }
  async function accept(): Promise<Said | null> {
    const reply = await cashierInviteAccept(token);
    // An invitation serves once: the answer to this press or an earlier one may have been lost.
    if (failed(reply) && !(await isLetIn())) return { text: errText(reply), tone: "danger" };
    // `CashierScreen` decides by `access` whether to show the till, so this comes before it opens.
    await renew();
    close();
    open("cashier");
    return null;
  }
  // With no outlet named this is empty, and the filter below drops it, so the role stands without
  // a dangling separator.
  const where = all_outlets ? t("cashinv_all_outlets") : outlet_names.join(", ");
  return (
    <>
      <Card testID="cashinv">
        <Txt>{t("cashinv_lead")}</Txt>
        {advertiser_name ? (
          <Txt size={FS.xxl} weight="800" color={c.accent}>
            {advertiser_name}
          </Txt>
        ) : null}
        <Txt dim>
          {[t(role === "admin" ? "cash_role_admin" : "cash_role_cashier"), where].filter(Boolean).join(" · ")}
        </Txt>
      </Card>
      {isSignedIn ? (
        <Btn
          lg
          block
          variant="primary"
          title={t("cashinv_accept")}
          disabled={isBusy}
          onPress={() => void run(accept)}
          testID="cashinv-accept"
        />
      ) : (
        <Card testID="cashinv-login">
          <Txt dim>{t("cashinv_login_note")}</Txt>
          <LoginScreen />
        </Card>
      )}
      <SendSaid said={said} onSignedIn={hush} testID="cashinv-said" />
    </>
  );
}
