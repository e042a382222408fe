// When a screen loads what it shows. The times differ from screen to screen; that a failed load is made up for
// is the same everywhere.
import { appState } from "../../platform/appState";
import * as netState from "../asking/netState";
import { createPatience } from "../asking/patience";
import { KEYS } from "../config";
import { isWithin } from "../elapsed";
import { onChange as onStored } from "../kept/storage";
import type { Readable } from "../state/state";
import * as account from "../who/account";

/** A loader, a list in pages or a form. */
export interface Loadable {
  read(): { isFresh: boolean };
  load(): Promise<unknown>;
}

/** Without any of them it loads once, and again only after a failure or for another account. */
export interface LoadTimes {
  eachOpening?: boolean;
  /** Loads when this has another value, while the screen is closed at its next opening. */
  changes?: Readable<unknown>;
  /** Again and again while the screen is in front. */
  everyMs?: number;
}

export function createLoadTimes(thing: Loadable, { eachOpening, changes, everyMs }: LoadTimes) {
  let seen = changes?.read();
  let loadedAtMs = 0;
  function load(): Promise<unknown> {
    seen = changes?.read();
    loadedAtMs = Date.now();
    return thing.load();
  }
  const loadNow = (): void => void load();
  const onReturnOfNetwork = (then: () => void) =>
    netState.onChange((state) => {
      if (state === "online" && !thing.read().isFresh) then();
    });
  /** The same person signed in again: the server may have refused for want of that. */
  const onNewTicket = () =>
    onStored(KEYS.ticket, () => {
      if (!thing.read().isFresh) loadNow();
    });

  return {
    /** The screen opened; gives what ends it. */
    open(): () => void {
      if (eachOpening || !thing.read().isFresh || !Object.is(seen, changes?.read())) loadNow();
      const ends = [
        onReturnOfNetwork(loadNow),
        onNewTicket(),
        account.onChange(loadNow),
        changes?.onChange(loadNow),
      ];
      return () => {
        for (const end of ends) end?.();
      };
    },

    /** The screen came to the front; gives what ends it. */
    repeat(): () => void {
      if (!everyMs) return () => {};
      const patience = createPatience(everyMs);
      let timer: ReturnType<typeof setTimeout> | undefined;
      let hasEnded = false;
      const wait = (): void => {
        clearTimeout(timer);
        if (!hasEnded) timer = setTimeout(tick, Math.max(everyMs, patience.waitMs()));
      };
      async function tick(): Promise<void> {
        if (appState.current() !== "active") return;
        await load();
        patience.note(thing.read().isFresh);
        wait();
      }
      const takeUp = (): void => void (isWithin(everyMs, loadedAtMs) ? wait() : tick());
      takeUp();
      const ends = [appState.onChange((state) => state === "active" && takeUp()), onReturnOfNetwork(wait)];
      return () => {
        hasEnded = true;
        clearTimeout(timer);
        for (const end of ends) end();
      };
    },
  };
}
