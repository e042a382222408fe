/*
 * Makes a link for the event's place, then shares it in a translated message with title and time.
 */
import { API_BASE } from "../../core/config";
import { t } from "../../i18n/engine";
import { shareMake } from "../../sharing/api";
import { shareText } from "../../sharing/share";
import type { EventInfo } from "./api";
import { fmtWhen } from "./data/times";

/** Tells others what, when and where. */
export async function shareEvent(event: EventInfo): Promise<null> {
  const { title, lat, lon, poiId = null } = event;
  // The link is of the kind "place", with the event's title as the name of that place.
  const link = await shareMake("place", { lat, lon, name: title, id: poiId, cat: null });
  // With no url in the reply, the message carries the server's base address instead.
  await shareText(t("ev_share_msg", { title, when: fmtWhen(event), url: link.url || `${API_BASE}/` }));
  return null;
}
