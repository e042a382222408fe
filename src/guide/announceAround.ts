// What the guide tells of a reply about the surroundings: the area that the driver comes into, towns and
// villages on the way, and a story.
import { isWithin } from "../core/elapsed";
import { lang } from "../core/language";
import { record } from "../core/navlog/record";
import { tally } from "../core/navlog/tally";
import { readableText } from "../drive/readable";
import { nameFor } from "../drive/voice/spokenName";
import { chatterOff, pending, say, state as voiceState } from "../drive/voice/voiceQueue";
import { inSpeech } from "../i18n/engine";
import type { NearbyReply } from "./api";
import {
  areaName,
  areaWords,
  isLeaving,
  isNewArea,
  isNewLocality,
  townOf,
  withArea,
  withinArea,
  withTown,
} from "./areas";
import { headingNow, memory } from "./memory";
import { choosePlaces, placeKey } from "./places";
import { type Quiet, speechS, whyQuiet } from "./quiet";
import { claimStory } from "./saidStories";
import { isDueStory, type Story, storyKey, storyKeys } from "./stories";
import { reportTold, showCard, tell } from "./tell";
import { distanceText, noteOf, popSay, popSub, withKind } from "./wording";
import { getWorkflow } from "./workflow";

/**
 * Counted from toldMs, which is also set when an area is accepted but the chosen steps give no
 * words for it.
 */
const AREA_GAP_MS = 45_000;

export async function tellArea(reply: NearbyReply): Promise<void> {
  const { admin = {}, road = "" } = reply;
  const { locality, pop } = admin;
  // Awaited before the memory is read: from there to the write of the new area nothing waits, so
  // two overlapping replies cannot both find the same area new.
  const steps = await getWorkflow();
  // The state from before the change is kept, because areaWords and isNewLocality compare with it.
  // Against the updated memory the new town would already be known and go unsaid.
  const before = memory.areas;
  if (!isNewArea(admin, before)) {
    memory.areas = withinArea(before, admin);
    return;
  }
  // It stays news until there is quiet to tell it.
  if (whyQuiet() || isWithin(AREA_GAP_MS, before.toldMs)) return;
  // Returns without marking anything, so the area is judged anew with the next reply.
  if (isLeaving(reply, headingNow())) return;
  memory.areas = { ...withArea(before, admin), toldMs: Date.now() };
  const words = areaWords(reply, before, steps);
  if (!words) return;
  const userName = memory.isNameSaid ? "" : await nameFor(lang());
  memory.isNameSaid = true;
  // The guide may have been stopped while the name was looked up.
  if (!memory.isRunning) return;
  const greeting = userName && `${userName}, `;
  const title = areaName(admin);
  // What the queue refuses would stand there for ever.
  const saying = chatterOff() ? undefined : greeting + words.shown;
  showCard({ id: `area:${title}`, title, note: road, kind: "area" }, saying);
  say(greeting + words.spoken, { kind: "guide" });
  if (!isNewLocality(admin, before)) return;
  record("narr_entering", { name: locality, kind: townOf(reply)?.kind ?? null, pop: pop ?? null });
}

const recordHeldBack = (id: string, why: Quiet): void => record("narr_silent", { ...why, id }, memory.here);

export async function announcePlaces({ places = [] }: NearbyReply): Promise<void> {
  // Ends before any place is marked. A list with no "objects" step at all does not switch the
  // places off.
  if ((await getWorkflow()).some(({ k, on }) => k === "objects" && !on)) return;
  const { areas, toldPlaces: told } = memory;
  const { known, due } = choosePlaces(places, { areas, told, heading: headingNow() });
  const mark = (place: { id: string }) => {
    memory.toldPlaces = new Set([...memory.toldPlaces, placeKey(place)]);
  };
  // Marked even when the guide is stopped or not opted in, so these places are no news once it
  // tells again.
  known.forEach(mark);
  if (!memory.isRunning || !memory.optedIn) return;
  for (const place of due) {
    const { name = "", kind, m, pop, dist } = place;
    const id = placeKey(place);
    // Asked again for each place, since telling one may change the answer. On quiet the loop ends
    // with this place and those after it unmarked, which leaves them open to a later reply.
    const quiet = whyQuiet();
    if (quiet) {
      recordHeldBack(id, quiet);
      return;
    }
    mark(place);
    // Keeps tellArea from announcing the same town as new when the driver enters it. An empty name
    // changes nothing.
    memory.areas = withTown(memory.areas, name);
    const title = withKind(kind, name, false);
    const card = { id, title, note: noteOf(popSub(pop), dist ?? distanceText(m)), kind: "area" } as const;
    reportTold(id, "place");
    tell(card, title + inSpeech(() => popSay(pop)), { kind: "guide" });
    record("narr_place", { id, kind: kind ?? null, m: m ?? null, pop: pop ?? null }, memory.here);
  }
}

const spokenStory = ({ title, text }: Story): string => `${title}. ${readableText(text, lang())}`;

async function tellIt(story: Story): Promise<void> {
  const { title, text, m, dist } = story;
  const id = storyKey(title);
  // The claim comes before the telling and covers every key of the title; when it is refused,
  // nothing is shown or said. Since it waits, isRunning is checked only after it.
  if (!(await claimStory(storyKeys(title))) || !memory.isRunning) return;
  const card = { id, title, note: noteOf(dist ?? distanceText(m), text), kind: "story" } as const;
  reportTold(id, "wiki");
  tell(card, spokenStory(story), { kind: "guide" });
  record("narr_story", { id, m: m ?? null, chars: text.length }, memory.here);
}

/** One that is held back is told when the server offers it again. */
export async function tellStory({ story: offered, admin = {} }: NearbyReply): Promise<void> {
  const { title, text, ...more } = offered ?? {};
  if (!memory.isRunning || !memory.optedIn || !title || !text) return;
  const story = { ...more, title, text };
  if (!isDueStory(story, admin, headingNow())) return;
  // Measured on the very text that tellIt speaks, title included, so that the answer can depend on
  // how long the story lasts.
  const quiet = whyQuiet(speechS(spokenStory(story)));
  // The order decides what is logged: a muted guide counts as muted even when there is also a
  // reason for quiet. The story is claimed only in the last branch, so the ones before it leave it
  // free to be offered again.
  if (chatterOff()) tally("narr_silent", "muted");
  else if (quiet) recordHeldBack(storyKey(title), quiet);
  else if (voiceState().speaking || pending()) tally("narr_silent", "story_wait_quiet");
  else await tellIt(story);
}
