// A new listing on its way to the server. The seller's own listings tell what became of it.

import { failed, type Reply } from "../../core/asking/server";
import { createSubmission, type Submission } from "../../core/asking/submission";
import { newClientId } from "../../core/ids";
import { lang } from "../../core/language";
import { threads } from "../../social/messages/api";
import { create, type ListingBody, mine, setStatus, update } from "../api";

export type Offer = ListingBody & { cat: string };
interface Created {
  id?: string | undefined;
}

/**
 * The category is taken out because an update does not carry it. Success gives back the id that
 * came in, so callers get the same shape as from a creation.
 */
async function change({ id = "" }: Created, { cat: _, ...body }: Offer): Promise<Reply<Created>> {
  const reply = await update(id, body);
  return failed(reply) ? reply : { id };
}

export const createOfferSubmission = (): Submission<Offer, Created> =>
  createSubmission<Offer, Created, Created>({
    newId: () => newClientId("m"),
    wordsOf: ({ title }) => title,
    // A listing stays in its category.
    fixedOf: ({ cat }) => cat,
    async send(offer, clientId, as, isRepeat) {
      const reply = await create(offer, lang(), clientId, as);
      // A repeated create may meet the listing of an earlier try, with its older words, so the
      // present ones are sent after it. If that update fails, its refusal is the result.
      return isRepeat && !failed(reply) && reply.id ? change(reply, offer) : reply;
    },
    // Looks for a listing of the seller's whose `photo` is among those of the offer; null means
    // that none was found.
    async find({ photos }) {
      const reply = await mine();
      if (failed(reply)) return reply;
      // A photo stands in one listing alone.
      return reply.items.find(({ photo = "" }) => photos.includes(photo)) ?? null;
    },
    change,
    async remove({ id = "" }) {
      const reply = await threads();
      if (failed(reply)) return reply;
      // A listing that already has a conversation is left standing, and that counts as success. If
      // the threads cannot be read, nothing is removed.
      const isAnswered = reply.threads?.some((its) => its.ctx_kind === "listing" && its.ctx_id === id);
      return isAnswered ? {} : setStatus(id, "remove");
    },
  });
