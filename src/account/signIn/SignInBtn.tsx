import { useEffect, useEffectEvent } from "react";
import { useNav } from "../../navigation/NavContext";
import { Btn } from "../../ui/kit";
import { mustSignIn } from "../me";

interface SignInBtnProps {
  title: string;
  /** They have signed in: what told them to is over. */
  onSignedIn: () => void;
}

/** For who was refused because only somebody signed in may do it. What they typed waits beneath. */
export function SignInBtn({ title, onSignedIn }: SignInBtnProps) {
  const { open } = useNav();
  const tell = useEffectEvent(onSignedIn);
  useEffect(() => mustSignIn.onChange((isOut) => isOut || tell()), []);
  return <Btn block title={title} onPress={() => open("profilebox")} testID="sign-in-first" />;
}
