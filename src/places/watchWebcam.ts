// What every list and card does with a live camera.
import { lang } from "../core/language";
import { links } from "../platform/links";
import type { WebcamRecord } from "./data/offlineWebcams";

const TOOLBAR = "#1b1e23";

export const nameOf = ({ name_ru, name_en, name_th }: WebcamRecord): string =>
  ({ en: name_en, th: name_th, ru: name_ru })[lang()] || name_ru;

export async function watch({ stream_url }: WebcamRecord): Promise<void> {
  await links.openPage(stream_url, TOOLBAR).catch(() => links.open(stream_url).catch(() => {}));
}
