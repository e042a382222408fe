// What sellers do with a listing. A reply may be lost after the server did its work, so the listing itself tells
// how it went.
import { failed, isAnswer, type Refusal } from "../../core/asking/server";
import { card, type ListingItem, renew, type StatusAction, setStatus } from "../api";
import { changed } from "../changes";
import { noteListing } from "../lists";

export type OwnerAction = StatusAction | "renew";
export type OwnListing = Pick<ListingItem, "id" | "status" | "expires_at">;

const RESERVED_H = 24;
const STATUS_AFTER: Readonly<Record<StatusAction, string>> = {
  reserve: "reserved",
  unreserve: "live",
  sold: "sold",
  remove: "removed",
};

async function isDone(action: OwnerAction, { id, expires_at }: OwnListing): Promise<boolean> {
  const reply = await card(id, true);
  if (failed(reply)) return action === "remove" && reply.error === "not_found";
  const { item } = reply;
  if (action !== "renew") return item.status === STATUS_AFTER[action];
  return new Date(item.expires_at ?? 0) > new Date(expires_at ?? 0);
}

/** Gives why it failed. Either way all that shows the listing is brought up to date. */
export async function ownerAction(action: OwnerAction, listing: OwnListing): Promise<Refusal | null> {
  const { id } = listing;
  const hours = action === "reserve" ? RESERVED_H : undefined;
  const reply = action === "renew" ? await renew(id) : await setStatus(id, action, hours);
  const isUnsure = failed(reply) && (!isAnswer(reply) || reply.error === "bad_state");
  const hasFailed = failed(reply) && !(isUnsure && (await isDone(action, listing)));
  if (!hasFailed && action !== "renew") noteListing(id, { status: STATUS_AFTER[action] });
  changed();
  return hasFailed ? reply : null;
}
