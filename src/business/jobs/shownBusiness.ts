/*
 * Merges a business's own record with the list row it was opened from into one object to draw. It
 * works with the row alone while the record is null.
 */
import { isSomewhere, type LatLon } from "../../core/here/position";
import { t } from "../../i18n/engine";
import { type CatalogItem, photoUrl } from "../../places/api";
import type { PublicBusiness } from "../api";

/** What is shown of a business: its own record, and the row that was pressed where that says nothing. */
export function shownOf(row: CatalogItem, record: PublicBusiness | null) {
  // A photo that doesn't start with "http" is a name that photoUrl turns into an address: "p1"
  // ends up as ".../ph/p1".
  const rowPicture = row.photo && !row.photo.startsWith("http") ? photoUrl(row.photo) : row.photo;
  const banner = record?.bannerUrl || rowPicture;
  // A point counts when both numbers are there and isSomewhere accepts them. Latitude and
  // longitude thus come from the same source and are not mixed.
  const at = (lat: number | undefined, lon: number | undefined): LatLon | null =>
    lat !== undefined && lon !== undefined && isSomewhere(lat, lon) ? { lat, lon } : null;
  // Texts use ||, so an empty one in the record falls back to the row. Lists and contacts use ??,
  // so an empty list in the record stands.
  return {
    title: record?.businessName || row.name || t("rec_unnamed"),
    type: record?.businessType || row.businessType,
    description: record?.description || row.descr,
    hours: record?.workingHours || row.workingHours,
    where: [record?.city || row.city, record?.address || row.address].filter(Boolean).join(", "),
    banner,
    // Not the same picture twice.
    logo: record?.logoUrl || (rowPicture === banner ? undefined : rowPicture),
    badges: record?.badges ?? row.badges ?? [],
    contacts: record?.contacts ?? row.contacts,
    at: at(record?.lat, record?.lng) ?? at(row.lat, row.lon),
    vacancies: record?.vacancies ?? [],
    photos: record?.photos ?? [],
  };
}
