import { askTwice, isAnswer } from "../core/asking/server";
import { createAccountState } from "../core/who/accountState";
import { shareOpen } from "./api";
import { claimWord } from "./links";

/** The code of which nobody knows whether it has arrived. */
const unsure = createAccountState("");

/**
 * Opens a code; whoever shared it also invited this user. When the first reply was lost, the server says at the second
 * try that they have come by an invitation already: by this one.
 */
export const claimCode = (code: string, src: string): ReturnType<typeof shareOpen> =>
  askTwice(async () => {
    const reply = await shareOpen(code, true, src);
    const isThis = unsure.read() === code && claimWord(reply) === "taken";
    unsure.set(isAnswer(reply) ? "" : code);
    return isThis ? { ...reply, claim: { claimed: true, reason: undefined } } : reply;
  });
