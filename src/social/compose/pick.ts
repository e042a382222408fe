// What the user adds to a post from the phone: a photo, a clip, the place where it is. Each says what is in the way.
import { caught } from "../../core/navlog/record";
import { t } from "../../i18n/engine";
import { gallery } from "../../platform/gallery";
import { links } from "../../platform/links";
import { location } from "../../platform/location";
import { showDialog } from "../../ui/kit/showDialog";
import type { Composition } from "./composition";
import { placeHere } from "./placeHere";

/** `title` names what is added, in what the user is told. */
async function adding(title: string, work: () => Promise<void>): Promise<void> {
  try {
    await work();
  } catch (error) {
    caught("socialPost.pick")(error);
    showDialog(title, t("sf_err_other"));
  }
}

/** Whether the right is there; whoever refused it is shown where to give it, for the system may ask no more. */
function isGiven({ granted }: { granted: boolean }, title: string, need: string): boolean {
  if (!granted) {
    showDialog(title, need, [
      { text: t("cancel"), style: "cancel" },
      { text: t("sf_cam_allow"), onPress: () => void links.openAppSettings().catch(() => {}) },
    ]);
  }
  return granted;
}

export function pickPhoto(composition: Composition): Promise<void> {
  const title = t("sf_attach_photo");
  return adding(title, async () => {
    if (!isGiven(await gallery.requestPermission(), title, t("photo_perm_need"))) return;
    const [photo] = await gallery.pickPictures({ crop: "free", quality: 0.8 });
    if (photo) composition.attachPhoto(photo);
  });
}

export function pickVideo(composition: Composition): Promise<void> {
  const title = t("sf_attach_video");
  return adding(title, async () => {
    if (!isGiven(await gallery.requestPermission(), title, t("photo_perm_need"))) return;
    const clip = await gallery.pickClip();
    if (clip) composition.attachClip(clip);
  });
}

export function pickLocation(composition: Composition): Promise<void> {
  const title = t("sf_attach_geo");
  return adding(title, async () => {
    if (!isGiven(await location.foreground.request(), title, t("loc_perm_need"))) return;
    let isOut = false;
    const end = composition.onPublished(() => {
      isOut = true;
    });
    const place = await placeHere().finally(end);
    // The next post must not tell where this one was written.
    if (!isOut) composition.edit({ place });
  });
}
