// Tells all that show events, the map included, when one was announced, cancelled or deleted on this phone.
import { createState, type Source } from "../../../core/state/state";

const count = createState(0);

export const eventChanges: Source<number> = count;
export const eventsChanged = (): void => count.set(count.read() + 1);
