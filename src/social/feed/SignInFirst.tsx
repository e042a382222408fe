import { SignInState } from "../../account/signIn/SignInState";
import { t } from "../../i18n/engine";

/** Stands where a guest sees nothing yet. */
export const SignInFirst = () => <SignInState icon="users" text={t("sf_login_need")} testID="feed-sign-in" />;
