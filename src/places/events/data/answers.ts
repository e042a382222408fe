// What is known of an event is shown in several places at once: in lists, and on its page, which may lie on the
// stack twice. Whoever learns something newer tells the others.
import { createListeners } from "../../../core/state/listeners";
import type { AnswerState, EventCard } from "../api";

const cards = createListeners<EventCard>();
export const onNewerCard = cards.add;
export const tellNewerCard = cards.tell;

/** None given is the same as one taken back. */
export const isAnswer = (me: EventCard["me"], state: AnswerState): boolean => (me?.state ?? "none") === state;
