import { controls, happened, startOption } from "./browser/phone";
import type { LineSignIn } from "./lineSignIn.types";

export const lineControls = controls("line", {
  /** What becomes of a sign-in: "tokens", "none", "cancel" or "error". */
  outcome: startOption("line") ?? "tokens",
  /** Who signs in there: the stand-in server takes it for the token. */
  person: startOption("lineAs") ?? "line-1",
});

export const lineSignIn: LineSignIn = {
  async signIn() {
    const { outcome, person } = lineControls;
    happened("signed in elsewhere", { outcome });
    if (outcome === "cancel") throw new Error("The user cancelled");
    if (outcome === "error") throw new Error("The sign-in failed");
    return outcome === "none" ? {} : { accessToken: `access:${person}`, idToken: `id:${person}` };
  },
  signOut: async () => happened("signed out elsewhere"),
};
