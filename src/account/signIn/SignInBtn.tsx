import { t } from "../../i18n/engine";
import { Btn } from "../../ui/kit";
import { useSignIn } from "./useSignIn";

interface SignInBtnProps {
  /** They have signed in: what told them to is over. */
  onSignedIn: () => void;
}

/** For who was refused because only somebody signed in may do it. What they typed waits beneath. */
export function SignInBtn({ onSignedIn }: SignInBtnProps) {
  const toSignIn = useSignIn(onSignedIn);
  return <Btn block title={t("sf_login_btn")} onPress={toSignIn} testID="sign-in-first" />;
}
