/*
 * Leaves a listing's id and title in the handoff, then opens the card screen.
 */
import { listingHandoff } from "../navigation/handoff";
import type { NavContext } from "../navigation/NavContext";

export function openListing(
  nav: Pick<NavContext, "open">,
  { id, title }: { id: string; title: string },
): void {
  // Set before the screen opens, so that the card can find it from its first render.
  listingHandoff.set({ id, title });
  nav.open("marketcard");
}
