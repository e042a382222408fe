// The app's own clips, one after the other: they fill the time for which no business has an ad.
import { as } from "../../core/checked";
import { KEYS, SPONSOR_SITE } from "../../core/config";
import * as storage from "../../core/kept/storage";
import { lang } from "../../core/language";
import { t } from "../../i18n/engine";
import { DriveAd } from "../api";
import { onServer } from "../data/onServer";
// In the order of the clips that the server holds.
import sponsorTexts from "./sponsorTexts.json";

interface SponsorClip {
  ad: DriveAd;
  url: string;
  /** For the trace. */
  what: string;
}

const SPONSOR = "Ostrel";

/** It belongs to no campaign: nothing is counted of it. */
const adWith = (text: string): DriveAd =>
  as(DriveAd)({ title: t("sponsor_banner"), adv: SPONSOR, text, url: SPONSOR_SITE, cta: [{ a: "url" }] }) ??
  {};

export async function nextSponsor(): Promise<SponsorClip> {
  const texts = sponsorTexts[lang()];
  const after = await storage.change(KEYS.adSponsor, (text) =>
    String(((Number.parseInt(text ?? "", 10) || 0) + 1) % texts.length),
  );
  const index = (Number(after) + texts.length - 1) % texts.length;
  return {
    ad: adWith(texts[index] ?? ""),
    url: onServer(`/ad?lang=${lang()}&i=${index}`),
    what: `${index + 1} из ${texts.length}`,
  };
}
