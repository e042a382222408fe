// Adds photos to a place and takes back the user's own. Each gives what there is to say. A reply may be lost after
// the server did its work, so the card itself tells how it went.

import { failed, isAnswer } from "../../core/asking/server";
import { sameAccount } from "../../core/who/accountState";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { sendPhotos } from "../../photos/sendPhotos";
import type { PickedPicture } from "../../platform/gallery.types";
import type { Said } from "../../ui/kit";
import { ensurePlace, errText, type PlaceCard, photoDel, photoUp } from "../api";
import { type OpenPlace, refOf } from "../data/shownPlace";

const ownPhotos = ({ photos }: PlaceCard): number => photos?.filter(({ mine }) => mine).length ?? 0;

const sentence = (...texts: readonly string[]): string => [...new Set(texts)].join(" ");

/** `say` is told what there is to say meanwhile. */
export async function addPhotos(
  picked: readonly PickedPicture[],
  { opened, known }: OpenPlace,
  card: PlaceCard,
  say: (text: string) => void,
): Promise<Said> {
  const { photoSlots, right } = card;
  const isSame = sameAccount();
  const taken = picked.slice(0, photoSlots && Math.max(0, photoSlots.left ?? 0));
  const notes =
    taken.length < picked.length ? [t("ph_trim", { n: taken.length, m: picked.length })] : ([] as string[]);
  say(sentence(...notes, t("ph_uploading")));
  const its = await ensurePlace(refOf(opened, card));
  if (failed(its)) return { text: errText(its), tone: "danger" };
  // Whoever signed in meanwhile did not pick them.
  if (!isSame()) return { text: t("ph_err"), tone: "danger" };

  const replies = await sendPhotos(taken, {
    upload: (photo, exif) => photoUp(its.placeId, photo, exif),
    last: ["quota", "no_right", "login_required"],
  });
  const sent = replies.filter((reply) => !failed(reply)).length;
  const unheard = replies.filter((reply) => !isAnswer(reply)).length;
  // Somebody who has no room left may have filled it on another phone.
  if (sent + unheard > 0 || replies.at(-1)?.error === "quota") await known.load();
  const arrived = ownPhotos(known.read().value?.card ?? card) - ownPhotos(card);
  const problems = replies.filter((reply) => failed(reply) && (isAnswer(reply) || arrived < sent + unheard));

  const textOf = errorTexts(
    {
      quota: "ph_quota",
      too_big: "ph_too_big",
      no_right: () => errText({ error: "km_required", right }),
      login_required: "app_place_login",
      net: "ph_err",
    },
    "ph_err",
  );
  notes.push(...problems.map((reply) => textOf(reply as { error: string })));
  if (Math.max(sent, arrived) === 0) return { text: sentence(...notes), tone: "danger" };
  return { text: sentence(...notes, t("ph_sent")), tone: notes.length > 0 ? "accent" : "good" };
}

export async function removePhoto(id: string, { known }: OpenPlace): Promise<Said | null> {
  const reply = await photoDel(id);
  await known.load();
  const isThere = known.read().value?.card.photos?.some((photo) => photo.id === id);
  return failed(reply) && isThere ? { text: t("ph_err"), tone: "danger" } : null;
}
