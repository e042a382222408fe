import { caught } from "../../core/navlog/record";
import { location } from "../../platform/location";
import type { PostPlace } from "./composition";

/** Where the phone is, with what people call that place. Rejects when the phone does not find itself. */
export async function placeHere(): Promise<PostPlace> {
  const { lat, lon } = await location.current("balanced");
  const [found] = await location.reverseGeocode(lat, lon).catch((error: unknown) => {
    caught("socialPost.geocode")(error);
    return [];
  });
  const parts = [found?.name || found?.street, found?.city || found?.subregion || found?.region];
  const name = parts.filter(Boolean).join(", ") || [lat, lon].map((degrees) => degrees.toFixed(4)).join(", ");
  return { name, lat, lon };
}
