import { refreshMe } from "../../account/me";
import { forgetPhoneVoice } from "../../drive/voice/voiceQueue";
import { pollUnread } from "../../social/messages/unread";
import { cashier } from "../later";
import { loadAppearance } from "./appearance";

/** A screen changed colours, voice, mode, account or profile: everything that shows them hears of it. */
export async function refreshAfterChange(): Promise<void> {
  await loadAppearance();
  forgetPhoneVoice();
  await refreshMe();
  void cashier.refresh(true);
  void pollUnread();
}
