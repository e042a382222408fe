// The contact requests that concern the user, as the server has them, and the answers to them.
import { type Handshake, handshakeRespond, handshakesList } from "../../business/api";
import { failed, type Reply } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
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

/** As the server last had it. */
export function requestOf({ incoming, outgoing }: ContactRequests, id: string): Handshake | undefined {
  return [...incoming, ...outgoing].find((request) => request.id === id);
}

const OUTCOME = { accept: "accepted", reject: "rejected", block: "rejected", revoke: "rejected" } as const;

/** Afterwards the requests are as the server has them, also where the other side was quicker. */
export async function respond(
  id: string,
  action: keyof typeof OUTCOME,
): Promise<Reply<{ ok?: boolean | undefined }>> {
  const reply = await handshakeRespond(id, action);
  await contactRequests.load();
  const { value, isFresh } = contactRequests.read();
  // The answer to an earlier try may have got lost.
  if (isFresh && value && requestOf(value, id)?.status === OUTCOME[action]) return { ok: true };
  return failed(reply) || reply.ok ? reply : { error: "bad_json" };
}

/** What the user is told of an answer that was not taken: the other side may have been quicker. */
export const answerErrText = errorTexts({ blocked: "hs_err_blocked" }, "dm_err");

/** Whether the user asked, as a job seeker who applied. */
export const isApplication = ({ onBehalf }: Handshake): boolean => onBehalf === "candidate";

/**
 * Who closed an open contact. Only a job seeker has contacts to close, and opens them again where an employer had
 * asked for them: who withdrew an application applies anew.
 */
export function closedBy(all: ContactRequests, id: string): { isMine: boolean; canReopen: boolean } {
  const isIt = (request: Handshake): boolean => request.id === id && request.status === "rejected";
  const canReopen = all.incoming.some((request) => isIt(request) && !isApplication(request));
  const isWithdrawn = all.outgoing.some((request) => isIt(request) && isApplication(request));
  return { isMine: canReopen || isWithdrawn, canReopen };
}
