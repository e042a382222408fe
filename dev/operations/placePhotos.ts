// Photos of places. Others see one once a moderator has let it through.
import type { photoDel, photoUp } from "../../src/places/api.ts";
import { keepPicture, picturesOf, showPicture } from "../media/pictures.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { signedIn } from "../people/accounts.ts";
import { awaitApproval } from "../people/approvals.ts";
import { cardById, cardWithPhoto, inLang, PHOTOS_EACH, refusalFor } from "../places/placeCards.ts";

/**
 * 1,536,000 bytes.
 */
const BYTES_MAX = 1500 * 1024;

export const placePhotos = {
  "GET /ph/": showPicture,
  "POST /svc/photo-up": signedIn((call, me): ReplyOf<typeof photoUp> => {
    const { world, query, bytes } = call;
    if (refusalFor(me)) return { error: "no_right" };
    const card = cardById(world, query.get("place"));
    if (!card) return { error: "not_found" };
    // Photos still waiting for a moderator count too, both for the repeat below and for the quota.
    const own = card.photos.filter(({ by }) => by === me.id);
    // A phone that never heard the answer sends the same picture again.
    const known = own.find(({ id }) => picturesOf(world).get(id)?.jpeg.equals(bytes));
    // Comes before the quota, so that a repeat of the last allowed photo gets its id and not
    // "quota".
    if (known) return { id: known.id };
    if (own.length >= PHOTOS_EACH) return { error: "quota" };
    const picture = keepPicture(call, me, BYTES_MAX);
    if ("error" in picture) return picture;
    const photo = { id: picture.id, by: me.id, isLive: false };
    card.photos.push(photo);
    // The callback holds the same object that was pushed to the card, so setting `isLive` on it
    // shows the photo to others. A yes earns the sender one point; a no takes the photo off the
    // card, which frees its slot.
    awaitApproval(world, `A photo of ${inLang(card.name, "en")}`, (isApproved) => {
      photo.isLive = isApproved;
      if (isApproved) me.pointsBalance += 1;
      else card.photos = card.photos.filter((its) => its !== photo);
    });
    return { id: photo.id };
  }),
  "POST /svc/photo-del": signedIn(({ world, body }, me): ReplyOf<typeof photoDel> => {
    const id = String(body["id"]);
    const card = cardWithPhoto(world, id);
    const photo = card?.photos.find((its) => its.id === id);
    // A sender can take back a photo only until it is let through. Live ones and those of others
    // are answered as if they were not there.
    if (!card || photo?.by !== me.id || photo.isLive) return { error: "not_found" };
    card.photos = card.photos.filter((its) => its !== photo);
    return {};
  }),
} satisfies Operations;
