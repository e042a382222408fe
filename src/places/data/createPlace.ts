import { failed, isAnswer } from "../../core/asking/server";
import { createAccountState } from "../../core/who/accountState";
import { type NewPlace, type PlaceCard, place as placeAt, placeCreate } from "../api";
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
type Texts = ReturnType<typeof textsOf>;

/** Whether a card that stands there came of it. One with no more than a name has no author. */
function isMadeOf({ mine, author, ...its }: NonNullable<PlaceCard["place"]>, texts: Texts): boolean {
  const isSaid = ([name, text]: [string, string]) => text === "" || its[name as keyof Texts] === text;
  return mine || (!author && Object.entries(texts).every(isSaid));
}

/**
 * For one form. When the server made the card and only its answer was lost, the next try finds that card and counts
 * as the first; what was changed in between follows.
 */
export function createCreator(): (place: NewPlace) => Promise<Created> {
  const unheard = createAccountState<readonly Texts[]>([]);
  return async (place) => {
    const reply = await placeCreate(place);
    const [tried, texts] = [unheard.read(), textsOf(place)];
    if (!isAnswer(reply)) unheard.set([...tried, texts]);
    const { error, placeId, mine } = reply;
    if (tried.length === 0 || error !== "exists" || !placeId || mine === false) return reply;
    const { poiId, lat, lon, lang } = place;
    const its = await placeAt({ poiId, lat, lon, name: "", lang });
    if (failed(its)) return its;
    // Not every server tells whose it is before a moderator has seen it.
    const pending = its.exists === false;
    if (!pending && !tried.some((words) => isMadeOf(its.place ?? {}, words))) return reply;
    if (tried.every((words) => JSON.stringify(words) === JSON.stringify(texts))) return { placeId, pending };
    const edited = await correct({ placeId, ...texts });
    return failed(edited) ? edited : { ...edited, placeId };
  };
}

/** What whoever sent a place or a correction is told when it was taken. */
export function sentKey({ pending, capped }: Pick<Created, "pending" | "capped">) {
  if (pending) return capped ? "place_pending_capped" : "place_created_pending_awarded";
  return "places_created_success";
}
