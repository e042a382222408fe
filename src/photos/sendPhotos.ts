// The way of every picture from the phone's gallery to the server, whatever it belongs to.

import type { Reply } from "../core/asking/server";
import { sameAccount } from "../core/who/accountState";
import { gallery } from "../platform/gallery";
import type { PickedPicture } from "../platform/gallery.types";
import { exifMeta, type PhotoExif } from "./exifMeta";
import { type ShrunkPhoto, shrink } from "./shrink";

/** As many as the person chose, with what their camera noted. A picker may not keep to the limit. */
export const pickPhotos = (limit?: number): Promise<readonly PickedPicture[]> =>
  gallery.pickPictures({ multiple: limit !== 1, limit, exif: true });

/** Nothing was sent: it is too heavy, however small, or no picture at all. */
const TOO_BIG = { error: "too_big" };

interface SendPhotosOptions<Photo, T> {
  upload: (small: ShrunkPhoto, exif: PhotoExif, photo: Photo) => Promise<Reply<T>>;
  /** Refusals that hold for all others, too: after one of them nothing more is sent. */
  last?: readonly string[];
  /** Called after each, for who shows them one by one. */
  onReply?: (photo: Photo, reply: Reply<T>) => void;
}

/**
 * One after another, for a phone holds few whole pictures at once. Gives the replies in order, and goes on after
 * one that failed: "too_big" also stands for what cannot be made small enough.
 */
export async function sendPhotos<Photo extends PickedPicture, T extends object>(
  photos: readonly Photo[],
  { upload, last = [], onReply }: SendPhotosOptions<Photo, T>,
): Promise<readonly Reply<T>[]> {
  const replies: Reply<T>[] = [];
  const isSame = sameAccount();
  for (const photo of photos) {
    const { uri, width, height, exif } = photo;
    const small = await shrink(uri, width, height);
    // The rest would go under the name of whoever signed in meanwhile.
    if (!isSame()) break;
    const reply = small ? await upload(small, exifMeta(exif, width, height), photo) : (TOO_BIG as Reply<T>);
    replies.push(reply);
    onReply?.(photo, reply);
    if (last.includes(reply.error ?? "")) break;
  }
  return replies;
}
