import { lang } from "../core/language";
import { nearCats } from "../drive/categories";
import { readableName } from "../drive/readable";
import { say, sayApp, stopTelling } from "../drive/voice/voiceQueue";
import { inSpeech, t } from "../i18n/engine";
import { type NearbyPoint, services } from "./api";
import { nameOf, spokenName } from "./points";
import { showCard } from "./tell";
import { distanceText, noteOf } from "./wording";

const TOLD_MAX = 4;

/** A service whose name the voice cannot read is told by its kind. Without either, only a distance would be left. */
const wordsFor = (item: NearbyPoint): string =>
  readableName(nameOf(item), lang()) || readableName(item.label ?? "", lang()) || spokenName(item);

async function answer(lat: number, lon: number): Promise<void> {
  const reply = await services({ lat, lon, lang: lang(), cats: (await nearCats()).join(",") });
  const items = reply.items?.filter(wordsFor).slice(0, TOLD_MAX) ?? [];
  // Who asks wants the answer, not the end of the story.
  stopTelling();
  if (!items.length) {
    sayApp(() => t("narr_nothing_here"), { kind: "guide" });
    return;
  }
  for (const item of items) {
    const { id, what, m, cat } = item;
    const note = noteOf(what, distanceText(m));
    showCard({ id, title: nameOf(item), note, cat, lat: item.lat, lon: item.lon, kind: "poi" });
  }
  const inWords = (item: NearbyPoint) => [wordsFor(item), distanceText(item.m)].filter(Boolean).join(", ");
  say(
    inSpeech(() => `${t("around_you")} ${items.map(inWords).join(", ")}`),
    { kind: "guide" },
  );
}

let answering: Promise<void> | null = null;

/** Answers "What is around?" with the nearest services, in both modes. Asked again meanwhile, it answers once. */
export function tellNow(lat: number, lon: number): Promise<void> {
  answering ??= answer(lat, lon).finally(() => {
    answering = null;
  });
  return answering;
}
