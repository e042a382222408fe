import { signedIn } from "../../core/account";
import { useSource } from "../../core/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, type Said, StatusLine } from "../../ui/kit";

/** Why an answer was not taken, and the way on for who has to sign in first. */
export function AnswerSaid({ said }: { said: Said | null }) {
  const { open } = useNav();
  const isSignedIn = useSource(signedIn);
  return (
    <>
      <StatusLine {...said} testID="event-said" />
      {said && !isSignedIn && <Btn block title={t("ev_login_btn")} onPress={() => open("profilebox")} />}
    </>
  );
}
