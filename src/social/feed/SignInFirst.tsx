import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { ScreenState } from "../../ui/kit";

/** Stands where a guest sees nothing yet. */
export function SignInFirst() {
  const { open } = useNav();
  return (
    <ScreenState
      icon="users"
      text={t("sf_login_need")}
      action={t("sf_login_btn")}
      onAction={() => open("profilebox")}
      testID="feed-sign-in"
    />
  );
}
