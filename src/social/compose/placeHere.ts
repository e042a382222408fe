import { findHere } from "../../core/here/here";
import { caught } from "../../core/navlog/record";
import { location } from "../../platform/location";
import type { PostPlace } from "./composition";

const HERE_MS = 30_000;

/** Where the phone is, with what people call that place. Rejects when the phone does not find itself. */
export async function placeHere(): Promise<PostPlace> {
  const here = await findHere("socialPost.pos", HERE_MS, "balanced");
  if (!here) throw new Error("The phone does not find itself");
  const { lat, lon } = here;
  const [found] = await location.reverseGeocode(lat, lon).catch((error: unknown) => {
    caught("socialPost.geocode")(error);
    return [];
  });
  const parts = [found?.name || found?.street, found?.city || found?.subregion || found?.region];
  const name = parts.filter(Boolean).join(", ") || [lat, lon].map((degrees) => degrees.toFixed(4)).join(", ");
  return { name, lat, lon };
}
