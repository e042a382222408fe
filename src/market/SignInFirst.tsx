import { t } from "../i18n/engine";
import { useNav } from "../navigation/NavContext";
import { ScreenState } from "../ui/kit";

/** For guests: nobody sells or saves anything without an account. */
export function SignInFirst() {
  const nav = useNav();
  return (
    <ScreenState
      icon="user"
      text={t("mk_err_login")}
      action={t("sf_login_btn")}
      onAction={() => nav.open("profilebox")}
      testID="market-login"
    />
  );
}
