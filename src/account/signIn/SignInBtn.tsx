import { useEffect, useEffectEvent } from "react";
import { Btn } from "../../ui/kit";
import { mustSignIn } from "../me";
import { useSignIn } from "./useSignIn";

interface SignInBtnProps {
  title: string;
  /** They have signed in: what told them to is over. */
  onSignedIn: () => void;
}

/** For who was refused because only somebody signed in may do it. What they typed waits beneath. */
export function SignInBtn({ title, onSignedIn }: SignInBtnProps) {
  const toSignIn = useSignIn();
  const tell = useEffectEvent(onSignedIn);
  useEffect(() => mustSignIn.onChange((isOut) => isOut || tell()), []);
  return <Btn block title={title} onPress={toSignIn} testID="sign-in-first" />;
}
