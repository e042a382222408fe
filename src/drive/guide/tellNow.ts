/*
 * Asks for services near a position, shows a card for each of the first few and says them all in
 * one utterance.
 */
import { lang } from "../../core/language";
import { inSpeech, t } from "../../i18n/engine";
import { nearCats } from "../categories";
import { say, sayApp } from "../voice/voiceQueue";
import { services } from "./api";
import { nameOf } from "./points";
import { showCard } from "./tell";
import { distanceText, noteOf } from "./wording";

const TOLD_MAX = 4;

/** Answers "What is around?" with the nearest services. */
export async function tellNow(lat: number, lon: number): Promise<void> {
  const reply = await services({ lat, lon, lang: lang(), cats: (await nearCats()).join(",") });
  const items = reply?.items?.slice(0, TOLD_MAX) ?? [];
  // A missing reply and an empty list both end here, with a spoken notice and no card.
  if (!items.length) {
    sayApp(() => t("narr_nothing_here"), { kind: "guide" });
    return;
  }
  for (const item of items) {
    const { id, what, m, cat } = item;
    const note = noteOf(what, distanceText(m));
    // showCard puts each card first, so the last item ends on top.
    showCard({ id, title: nameOf(item), note, cat, lat: item.lat, lon: item.lon, kind: "poi" });
  }
  const spoken = inSpeech(() => {
    // An empty name or distance drops out, so no stray comma is spoken.
    const parts = items.map((item) => [nameOf(item), distanceText(item.m)].filter(Boolean).join(", "));
    return `${t("around_you")} ${parts.join(", ")}`;
  });
  say(spoken, { kind: "guide" });
}
