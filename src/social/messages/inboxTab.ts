// Which tab of the inbox its next opening shows.
import { createAccountState } from "../../core/accountState";

export type InboxTab = "chats" | "requests";

const pending = createAccountState<InboxTab>("chats");

export const { set: setInboxTab } = pending;

export function takeInboxTab(): InboxTab {
  const tab = pending.read();
  pending.set("chats");
  return tab;
}
