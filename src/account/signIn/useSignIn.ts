import { useNav } from "../../navigation/NavContext";
import { mustSignIn } from "../me";

/**
 * Gives what leads to the sign-in, and back to the button that sent there once somebody has signed in. `onSignedIn` is
 * told even where the button is not there meanwhile, as in a covered popup.
 */
export function useSignIn(onSignedIn?: () => void): () => void {
  const { open, closer } = useNav();
  return () => {
    open("profilebox");
    const close = closer();
    const end = mustSignIn.onChange((isOut) => {
      if (isOut) return;
      end();
      close();
      onSignedIn?.();
    });
  };
}
