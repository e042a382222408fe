// Who is asked when the back key is pressed: newest first, the last resorts after all others.

type Handler = () => boolean;

let handlers: readonly Handler[] = [];

export function addBackHandler(handler: Handler, isLastResort = false): () => void {
  // Its own function each time, so that ending one of two equal ones leaves the other.
  const mine: Handler = () => handler();
  handlers = isLastResort ? [mine, ...handlers] : [...handlers, mine];
  return () => {
    handlers = handlers.filter((each) => each !== mine);
  };
}

/** Whether one of them took it. */
export const pressBack = (): boolean => handlers.findLast((handler) => handler()) !== undefined;
