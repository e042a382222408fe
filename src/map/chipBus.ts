// Lets other screens show one category of points on the map.
import { createListeners } from "../core/listeners";
import { caught } from "../core/navlog/record";

const listeners = createListeners<string>(caught("chipBus.open"));

/** `onOpen` hears of it at once; without a map nobody does. */
export const open = (category: string): void => listeners.tell(category);
/** Gives the function that ends it. */
export const onOpen = listeners.add;
