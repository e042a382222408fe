import { push } from "../trip/impressions";
import { type SayOptions, say } from "../voice/voiceQueue";
import { emit, type GuideCard, getState } from "./guideState";
import { memory } from "./memory";

const CARDS_LIMIT = 28;

/** Puts a card first, in place of an older one about the same. */
export function showCard(card: GuideCard, saying = getState().saying): void {
  const others = getState().cards.filter(({ id }) => id !== card.id);
  emit({ cards: [card, ...others].slice(0, CARDS_LIMIT), saying });
}

/** Says something of the surroundings, shows it and reports it. */
export function tell(card: GuideCard, cat: string | undefined, spoken: string, options: SayOptions): void {
  showCard(card);
  push("shown", { poi: card.id, cat, ...memory.here, sfc: "voice" });
  say(spoken, options);
}
