// What people send to others from the app: short messages, most of them with a short link.
import { mark } from "../core/featureMarks";
import { caught } from "../core/navlog/record";
import { t } from "../i18n/engine";
import { clipboard } from "../platform/clipboard";
import { shareSheet } from "../platform/shareSheet";
import { shareMake } from "./api";

/** 1 h 5 min */
export function dur(durationMin: number): string {
  const min = Math.max(0, Math.round(durationMin));
  const h = Math.floor(min / 60);
  return h > 0 ? t("dur_hm", { h, m: min % 60 }) : t("dur_m", { m: min });
}

/** Precise to about 10 cm. */
export const coordText = (lat: number, lon: number): string => `${lat.toFixed(6)}, ${lon.toFixed(6)}`;

/** 12.3 of 12.34, and 12 of 12. */
export const roundedKm = (km: number): number => Math.round(km * 10) / 10;

/** Gives whether the phone took it. */
export const copy = (text: string): Promise<boolean> =>
  clipboard.setText(text).then(
    () => true,
    () => false,
  );

/** Opens the phone's share sheet. What the user does there is not told. */
export const shareText = (text: string): Promise<void> => shareSheet.share(text).catch(caught("share.send"));

export interface PlaceToShare {
  lat: number;
  lon: number;
  name?: string | null;
  /** The place's id on the server. */
  id?: string | null;
  cat?: string | null;
}

/** "dest": the user is on the way there. Without a link the message has the position. */
export async function sharePlace(place: PlaceToShare, kind: "place" | "dest" = "place"): Promise<void> {
  const isDestination = kind === "dest";
  mark(isDestination ? "share_dest" : "share_place");
  const { lat, lon, id = null, cat = null } = place;
  const where = coordText(lat, lon);
  const link = await shareMake(kind, { lat, lon, name: place.name || null, id, cat });
  const words = { name: place.name || where, url: link.url || where };
  await shareText(t(isDestination ? "share_dest_msg" : "share_place_msg", words));
}

export interface TripToShare {
  km: number;
  min: number;
  /** What it earned. */
  pts?: number;
  /** Where it went. */
  to?: string | null;
}

/** Gives what to show the user; empty when the message went to the share sheet. */
export async function shareTrip({ km, min, pts = 0, to = null }: TripToShare): Promise<string> {
  mark("share_trip");
  const shownKm = roundedKm(km);
  // Its id holds that of the device, by which alone the server knows a guest: nobody else may learn it.
  const link = await shareMake("trip", { km: shownKm, min: Math.round(min), pts, tripId: null, to });
  if (!link.url) return t("share_fail");
  await shareText(t("share_trip_msg", { km: shownKm, t: dur(min), url: link.url }));
  return "";
}

/** The same for a medal for so many kilometres. */
export async function shareMedal(km: number): Promise<string> {
  mark("share_medal");
  const link = await shareMake("medal", { km });
  if (!link.url) return t("share_fail");
  await shareText(t("share_medal_msg", { km, url: link.url }));
  return "";
}

export async function sayArrived(km: number, durationMin: number): Promise<void> {
  mark("share_arrived");
  await shareText(t("arrived_msg", { km: roundedKm(km), t: dur(durationMin) }));
}
