/*
 * Takes somebody with an invitation token from the offer to the acceptance. The token comes by
 * handoff; Invited loads what it stands for and then shows either the Offer or, once that reports
 * success, Done. Offer puts the login in place of the accept button for a guest, and checks the
 * outcome against the shared roles loader as well as the server's reply. Done leads on to the
 * search for specialists.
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
import { recruiterInviteHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import { Btn, Card, ScreenState, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";
import { recruiterInviteAccept, recruiterInviteInfo } from "../api";
import { roles } from "../data/roles";

const errText = errorTexts(
  {
    not_found: "recinv_err_not_found",
    expired: "recinv_err_expired",
    used: "recinv_err_used",
    own_business: "recinv_err_own",
  },
  "net_err",
);

interface Invitation {
  business: string;
  isAgency: boolean;
}

/** Somebody was invited to look for people in the name of a business. */
export function RecruiterInviteScreen() {
  // Without a token there is nothing to ask the server about, so nothing is drawn.
  const token = useHandoff(recruiterInviteHandoff);
  return token ? <Invited token={token} /> : null;
}

function Invited({ token }: { token: string }) {
  // The initializer makes one loader for as long as the component is mounted. Made anew at each
  // render, it would lose its answer every time.
  const [info] = useState(() =>
    createLoader<Invitation>({
      async ask() {
        const reply = await recruiterInviteInfo(token);
        if (failed(reply)) return reply;
        return { business: reply.business_name ?? "", isAgency: reply.agency ?? false };
      },
    }),
  );
  const { value, error } = useLoaded(info);
  const [isDone, setDone] = useState(false);
  // The value is looked at before the error, so an invitation that did load is not replaced by an
  // error text.
  if (!value) {
    return error ? (
      <ScreenState icon="briefcase" text={errText(error)} testID="recinv-failed" />
    ) : (
      <ScreenState busy />
    );
  }
  if (isDone) return <Done {...value} />;
  return <Offer token={token} {...value} onAccepted={() => setDone(true)} />;
}

function Offer({
  token,
  business,
  isAgency,
  onAccepted,
}: Invitation & { token: string; onAccepted: () => void }) {
  const c = usePalette();
  // Read as a source: when the login below succeeds, the accept button takes its place without
  // leaving the screen.
  const isSignedIn = useSource(signedIn);
  const { isBusy, said, run, hush } = usePress();

  // Loads the roles anew and looks for the invitation's business by exact name, the one thing
  // about it that the invitation tells. No loaded roles count as no.
  async function isRecruiter(): Promise<boolean> {
    await roles.load();
    return roles.read().value?.some(({ businessName }) => businessName === business) ?? false;
  }
  const accept = () =>
    run(async () => {
      // The roles are asked for whatever the reply was, so they are also fresh after a plain
      // success. An error is shown only if the reply failed and the role is missing: a second
      // press may be refused with "used", yet the role is there, and the user goes on to Done.
      const reply = await recruiterInviteAccept(token);
      // An invitation serves once: the answer to an earlier press may have been lost.
      if (!(await isRecruiter()) && failed(reply)) return { text: errText(reply), tone: "danger" };
      onAccepted();
      return null;
    });
  return (
    <>
      <Card testID="recinv">
        <Txt>{t("recinv_lead")}</Txt>
        {business ? (
          <Txt size={FS.xxl} weight="800" color={c.accent}>
            {business}
          </Txt>
        ) : null}
        {isAgency && <Txt>{t("recinv_agency")}</Txt>}
        <Txt dim>{t("recinv_what")}</Txt>
      </Card>
      {isSignedIn ? (
        <Btn
          lg
          block
          variant="primary"
          title={t("recinv_accept")}
          disabled={isBusy}
          onPress={() => void accept()}
          testID="recinv-accept"
        />
      ) : (
        <Card testID="recinv-login">
          <Txt weight="700">{t("recinv_login_note")}</Txt>
          <LoginScreen />
        </Card>
      )}
      <SendSaid said={said} onSignedIn={hush} testID="recinv-said" />
    </>
  );
}

function Done({ business }: Invitation) {
  const c = usePalette();
  const { open, closeAll } = useNav();
  return (
    <>
      <Card testID="recinv-done">
        <Txt size={FS.lg} weight="800" color={c.accent}>
          {t("recinv_done", { b: business })}
        </Txt>
        <Txt>{t("recinv_done_hint")}</Txt>
      </Card>
      <Btn
        lg
        block
        variant="primary"
        title={t("recinv_find")}
        onPress={() => {
          // Closing comes first, so that the screen opened next is not among those closed.
          closeAll();
          open("specialists");
        }}
        testID="recinv-find"
      />
    </>
  );
}
