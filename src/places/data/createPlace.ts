import { isAnswer } from "../../core/server";
import { type NewPlace, placeCreate } from "../api";

type Created = Awaited<ReturnType<typeof placeCreate>>;

/**
 * For one form. When the server made the card and only its answer was lost, the next try finds that card and counts
 * as the first.
 */
export function createCreator(): (place: NewPlace) => Promise<Created> {
  let wasUnheard = false;
  return async (place) => {
    const reply = await placeCreate(place);
    const { error, placeId } = reply;
    if (wasUnheard && error === "exists" && placeId) return { placeId, pending: true };
    wasUnheard ||= !isAnswer(reply);
    return reply;
  };
}

/** What whoever sent a place or a correction is told when it was taken. */
export function sentKey({ pending, capped }: Pick<Created, "pending" | "capped">) {
  if (pending) return capped ? "place_pending_capped" : "place_created_pending_awarded";
  return "places_created_success";
}
