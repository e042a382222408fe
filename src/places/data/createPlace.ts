import { failed, isAnswer } from "../../core/asking/server";
import { type NewPlace, placeCreate } from "../api";
import { correct } from "./corrections";

type Created = Awaited<ReturnType<typeof placeCreate>>;

const textsOf = ({ name, cat, descr, phone, hours, site }: NewPlace) => ({
  name,
  ...(cat && { cat }),
  descr: descr ?? "",
  phone: phone ?? "",
  hours: hours ?? "",
  site: site ?? "",
});

/**
 * For one form. When the server made the card and only its answer was lost, the next try finds that card and counts
 * as the first; what was changed in between follows.
 */
export function createCreator(): (place: NewPlace) => Promise<Created> {
  const unheard = new Set<string>();
  return async (place) => {
    const reply = await placeCreate(place);
    const { error, placeId } = reply;
    const texts = textsOf(place);
    if (unheard.size > 0 && error === "exists" && placeId) {
      unheard.add(JSON.stringify(texts));
      if (unheard.size === 1) return { placeId, pending: true };
      const edited = await correct({ placeId, ...texts });
      return failed(edited) ? edited : { ...edited, placeId };
    }
    if (!isAnswer(reply)) unheard.add(JSON.stringify(texts));
    return reply;
  };
}

/** What whoever sent a place or a correction is told when it was taken. */
export function sentKey({ pending, capped }: Pick<Created, "pending" | "capped">) {
  if (pending) return capped ? "place_pending_capped" : "place_created_pending_awarded";
  return "places_created_success";
}
