import { t } from "../../i18n/engine";
import type { IconName } from "../../ui/icons/Icon";
import { ScreenState } from "../../ui/kit";
import { useSignIn } from "./useSignIn";

interface SignInStateProps {
  /** What it is good for. */
  text: string;
  icon?: IconName;
  testID?: string;
}

/** Stands where a guest sees nothing yet, and leads to the sign-in. */
export function SignInState({ text, icon = "user", testID }: SignInStateProps) {
  const toSignIn = useSignIn();
  return (
    <ScreenState icon={icon} text={text} action={t("sf_login_btn")} onAction={toSignIn} testID={testID} />
  );
}
