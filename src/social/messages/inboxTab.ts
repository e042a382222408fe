// Which tab of the inbox somebody wants to see, who then opens it.
import { createAccountState } from "../../core/who/accountState";

export type InboxTab = "chats" | "requests";

const wanted = createAccountState<InboxTab | null>(null);

export const setInboxTab = (tab: InboxTab): void => wanted.set(tab);

/** For the open inbox: shows that tab, and any that is wanted later on; gives the function that ends it. */
export function followInboxTab(show: (tab: InboxTab) => void): () => void {
  show(wanted.read() ?? "chats");
  wanted.set(null);
  return wanted.onChange((tab) => {
    if (!tab) return;
    wanted.set(null);
    show(tab);
  });
}
