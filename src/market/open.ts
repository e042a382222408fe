// The ways from one of the market's screens to another.
import { listingHandoff, sellHandoff } from "../navigation/handoff";
import type { NavContext } from "../navigation/NavContext";

type Nav = Pick<NavContext, "open">;

export function openListing(nav: Nav, { id, title }: { id: string; title: string }): void {
  listingHandoff.set({ id, title });
  nav.open("marketcard");
}

/** For a new listing, or to change one of the user's own. */
export function openSell(nav: Nav, id: string | null = null): void {
  sellHandoff.set(id);
  nav.open("marketsell");
}
