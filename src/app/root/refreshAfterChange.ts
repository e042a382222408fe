import { refreshMe } from "../../account/me";
import { refresh as refreshTill } from "../../ads/till/access";
import { forgetPhoneVoice } from "../../drive/voice/voiceQueue";
import { pollUnread } from "../../social/messages/unread";
import { loadAppearance } from "./appearance";

/** A screen changed colours, voice, mode, account or profile: everything that shows them hears of it. */
export async function refreshAfterChange(): Promise<void> {
  await loadAppearance();
  forgetPhoneVoice();
  await refreshMe();
  void refreshTill(true);
  void pollUnread();
}
