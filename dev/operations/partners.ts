// Who brings businesses into the app, and which ones.
import type { partnerBind, partnerStatus } from "../../src/account/api.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { signedIn } from "../people/accounts.ts";
import { placeById, pointById } from "../region/region.ts";
import { inWorld } from "../world.ts";

/** By handle. */
const ROLES: Readonly<Record<string, string>> = { nui: "ambassador", anton: "curator" };

/** By venue, the account that brought it. */
const broughtOf = inWorld(() => new Map<string, string>());

export const partners = {
  "POST /svc/partner-status": signedIn(({ world }, { id, handle }): ReplyOf<typeof partnerStatus> => {
    // A handle without an entry has no role, and that alone decides who is a partner.
    const role = ROLES[handle];
    if (!role) return { error: "not_partner" };
    // The map runs from venue to account, so the venues of one account are found by going through
    // all entries.
    const pois = [...broughtOf(world)].filter(([, by]) => by === id).map(([poi]) => ({ id: poi }));
    return { partner: { user_id: id, role }, pois };
  }),
  "POST /svc/partner-bind": signedIn(({ world, body }, { id, handle }): ReplyOf<typeof partnerBind> => {
    if (!ROLES[handle]) return { error: "not_partner" };
    const venue = String(body["poi_id"]);
    // Venues may be named by the id of a point or of a place.
    if (!pointById(venue) && !placeById(venue)) return { error: "not_found" };
    const by = broughtOf(world).get(venue);
    // The first to bind a venue keeps it. Binding one's own again changes nothing and is no error,
    // so a repeated request does no harm.
    if (by) return by === id ? { msg: "already_yours" } : { error: "already_bound" };
    broughtOf(world).set(venue, id);
    return { msg: undefined };
  }),
} satisfies Operations;
