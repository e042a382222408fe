import { useEffect, useEffectEvent } from "react";
import { useNav } from "../../navigation/NavContext";
import { Btn } from "../../ui/kit";
import { signedInBy } from "../me";

interface SignInBtnProps {
  title: string;
  /** They have signed in: what told them to is over. */
  onSignedIn: () => void;
}

/** For who was refused because only somebody signed in may do it. What they typed waits beneath. */
export function SignInBtn({ title, onSignedIn }: SignInBtnProps) {
  const { open } = useNav();
  const tell = useEffectEvent(onSignedIn);
  useEffect(() => signedInBy.onChange((by) => by !== null && tell()), []);
  return <Btn block title={title} onPress={() => open("profilebox")} testID="sign-in-first" />;
}
