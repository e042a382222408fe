// The contact requests that concern the user, as the server has them, and the answers to them.
import { type Handshake, handshakeRespond, handshakesList } from "../../business/api";
import { createLoader } from "../../core/loaded";
import { failed } from "../../core/server";
import { errorTexts } from "../../i18n/errorTexts";

export interface ContactRequests {
  incoming: readonly Handshake[];
  outgoing: readonly Handshake[];
}

export const contactRequests = createLoader<ContactRequests>({
  async ask() {
    const reply = await handshakesList();
    return failed(reply) ? reply : { incoming: reply.incoming ?? [], outgoing: reply.outgoing ?? [] };
  },
});

/** Afterwards the requests are as the server has them, also where the other side was quicker. */
export async function respond(...answer: Parameters<typeof handshakeRespond>) {
  const reply = await handshakeRespond(...answer);
  await contactRequests.load();
  return failed(reply) || reply.ok ? reply : { error: "bad_json" };
}

/** What the user is told of an answer that was not taken: the other side may have been quicker. */
export const answerErrText = errorTexts({ blocked: "hs_err_blocked" }, "dm_err");

/** Whether the user asked, as a job seeker who applied. */
export const isApplication = ({ onBehalf }: Handshake): boolean => onBehalf === "candidate";
