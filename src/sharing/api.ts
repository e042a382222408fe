// Short links to places, trips and medals.
import * as v from "valibot";
import { ask } from "../core/asking/server";
import { flag, idIfAny, number, record, text } from "../core/checked";

export const shareMake = (kind: "place" | "dest" | "trip" | "medal", payload: object) =>
  ask(v.object({ url: text }), { path: "/svc/share-make", fields: { kind, payload } });

const SharedThing = v.object({
  kind: text,
  payload: record({ id: idIfAny, lat: number, lon: number, name: text, cat: text, km: number }),
  /** The code is the user's own. */
  own: flag,
  claim: record({ claimed: flag, reason: text }),
});
export type ShareOpenResponse = v.InferOutput<typeof SharedThing>;

/** `claim`: whoever shared the code also invited this user. */
export const shareOpen = (code: string, claim: boolean, src: string) =>
  ask(SharedThing, { path: "/svc/share-open", fields: { code, claim, src } });
