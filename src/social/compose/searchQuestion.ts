// Once somebody publishes for everyone, they are asked whether search engines may find their page.
import { profileSave } from "../../account/api";
import { failed } from "../../core/asking/server";
import { KEYS } from "../../core/config";
import { get, set } from "../../core/kept/storage";
import { t } from "../../i18n/engine";
import { showDialog } from "../../ui/kit/showDialog";
import type { Reach } from "../feed/api";

const settle = (): void => void set(KEYS.seoAsked, "1");

async function openToSearch(isPublic: boolean): Promise<void> {
  const reply = await profileSave({ seoIndexable: true, ...(!isPublic && { isPublic: true }) });
  const isDone = !failed(reply) && reply.ok === true;
  // Otherwise the question stays open until the next such post.
  if (isDone) settle();
  showDialog(t(isDone ? "sf_seo_done" : "sf_seo_fail"));
}

/** Asks unless it was answered, or there is nothing to ask. */
export async function askForSearch(reach: Reach): Promise<void> {
  if (!reach) return;
  const { isPublic = false, seo = false } = reach;
  if ((isPublic && seo) || (await get(KEYS.seoAsked)) === "1") return;
  showDialog(
    t(isPublic ? "sf_seo_ask" : "sf_seo_ask_open"),
    t(isPublic ? "sf_seo_ask_note" : "sf_seo_ask_open_note"),
    [
      { text: t("sf_seo_later"), style: "cancel", onPress: settle },
      { text: t("sf_seo_yes"), onPress: () => void openToSearch(isPublic) },
    ],
  );
}
