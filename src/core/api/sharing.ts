// Short links to places, trips and medals.
import * as v from "valibot";
import { as, flag, number, record, text } from "../checked";
import { ask } from "./identity";

export const shareMake = (kind: "place" | "dest" | "trip" | "medal", payload: object) =>
  ask("/svc/share-make", { kind, payload }).then(as(v.object({ url: text })));

const SharedThing = v.object({
  kind: text,
  payload: record({ id: text, lat: number, lon: number, name: text, cat: text, km: number }),
  /** The code is the user's own. */
  own: flag,
  claim: record({ claimed: flag, reason: text }),
  error: text,
});
export type ShareOpenResponse = v.InferOutput<typeof SharedThing>;

/** `claim`: whoever shared the code also invited this user. */
export const shareOpen = (code: string, claim: boolean, src: string) =>
  ask("/svc/share-open", { code, claim, src }).then(as(SharedThing));
