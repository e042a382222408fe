import type { LatLon } from "../core/here/position";
import { caught } from "../core/navlog/record";
import { location } from "../platform/location";

/** What the phone calls a place; empty where it knows nothing, or has no network to ask. `where` names the asker. */
export async function addressAt(
  { lat, lon }: LatLon,
  where: string,
): Promise<{ address: string; city: string }> {
  const [found] = await location.reverseGeocode(lat, lon).catch((error: unknown) => {
    caught(where)(error);
    return [];
  });
  return {
    address: [found?.street, found?.streetNumber].filter(Boolean).join(", ") || (found?.name ?? ""),
    city: found?.city || found?.subregion || found?.region || "",
  };
}
