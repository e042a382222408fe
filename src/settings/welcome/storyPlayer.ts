// Plays story cards one after another: each stands for its time, which pauses under a finger. A card with a
// picture begins once that is there, and gives way to the next one when it does not come.
import { createState, type Source } from "../../core/state/state";
import { push } from "../../drive/trip/impressions";
import type { StoryItem } from "./storyCards";

const CARD_MS = 5000;
/** A touch as long as this holds the card; a shorter one turns the page. */
const HOLD_MS = 200;

export interface Playing {
  position: number;
  /** Another number whenever a card begins. */
  showing: number;
  /** "waits" for its picture. */
  state: "waits" | "runs" | "held";
  /** How long the card stands in all, and how long still when its state last changed. */
  ms: number;
  leftMs: number;
}

export interface StoryPlayer extends Source<Playing> {
  /** Takes the cards, also other ones while it plays: it goes on at the same place. */
  play(cards: readonly StoryItem[]): void;
  /** The picture of the current card is there, or will never be. */
  pictureCame(): void;
  pictureFailed(): void;
  press(): void;
  release(): void;
  /** Follows the release of a touch that stayed in its place. */
  tap(where: "back" | "on"): void;
  /** One card back; on the first one it skips all. */
  back(): void;
  skipAll(): void;
  /** It goes away: nothing more happens. */
  stop(): void;
}

/** `onEnd` hears once which cards count as seen. */
export function createStoryPlayer(onEnd: (seen: readonly string[]) => void): StoryPlayer {
  const state = createState<Playing>({
    position: 0,
    showing: 0,
    state: "waits",
    ms: CARD_MS,
    leftMs: CARD_MS,
  });
  const seen = new Set<string>();
  /** Cards whose picture did not come. */
  const missing = new Set<string>();
  let cards: readonly StoryItem[] = [];
  let current: StoryItem | undefined;
  let hasEnded = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let shownAt: number | null = null;
  let runsSince = 0;
  let pressedAt = 0;
  let wasHeld = false;

  const note = (what: "shown" | "done" | "skip", more: { dur?: number; slot?: string } = {}): void =>
    push(what, { poi: current?.id, cat: "story", sfc: "story", ...more });
  const shownForS = (): number => (shownAt === null ? 0 : Math.round((Date.now() - shownAt) / 1000));

  function after(ms: number, then: () => void): void {
    clearTimeout(timer);
    timer = setTimeout(then, ms);
  }

  function run(leftMs: number): void {
    runsSince = Date.now();
    state.set({ ...state.read(), state: "runs", leftMs });
    after(leftMs, () => {
      note("done", { dur: Math.round(state.read().ms / 1000) });
      turnTo(state.read().position + 1);
    });
  }

  function show(): void {
    if (!current || shownAt !== null) return;
    shownAt = Date.now();
    seen.add(current.id);
    note("shown");
    run(state.read().ms);
  }

  function turnTo(position: number): void {
    const card = cards[position];
    if (!card) {
      end();
      return;
    }
    current = card;
    shownAt = null;
    const ms = card.ms && card.ms > 0 ? card.ms : CARD_MS;
    state.set({ position, showing: state.read().showing + 1, state: "waits", ms, leftMs: ms });
    if (card.img) after(ms, passOver);
    else show();
  }

  function passOver(): void {
    if (current) missing.add(current.id);
    turnTo(state.read().position + 1);
  }

  /** The card before this one that there is something to see on; below 0 when there is none. */
  const previous = (): number =>
    cards.slice(0, state.read().position).findLastIndex(({ id }) => !missing.has(id));

  function end(): void {
    if (hasEnded) return;
    stop();
    onEnd([...seen]);
  }

  function stop(): void {
    hasEnded = true;
    clearTimeout(timer);
  }

  const player: StoryPlayer = {
    read: state.read,
    onChange: state.onChange,
    play(next) {
      if (hasEnded) return;
      cards = next;
      const { position } = state.read();
      const card = cards[position];
      if (card && card.id === current?.id && card.img === current.img) current = card;
      else turnTo(position);
    },
    pictureCame: show,
    pictureFailed() {
      if (shownAt === null && !hasEnded) passOver();
    },
    press() {
      pressedAt = Date.now();
      wasHeld = false;
      const now = state.read();
      if (now.state !== "runs") return;
      clearTimeout(timer);
      state.set({ ...now, state: "held", leftMs: Math.max(0, now.leftMs - (pressedAt - runsSince)) });
    },
    release() {
      wasHeld = Date.now() - pressedAt >= HOLD_MS;
      const { state: its, leftMs } = state.read();
      if (its === "held" && !hasEnded) run(leftMs);
    },
    tap(where) {
      if (wasHeld || hasEnded) return;
      if (where === "back") {
        if (previous() >= 0) turnTo(previous());
        return;
      }
      note("skip", { dur: shownForS() });
      turnTo(state.read().position + 1);
    },
    back() {
      if (previous() >= 0) turnTo(previous());
      else player.skipAll();
    },
    skipAll() {
      if (hasEnded) return;
      note("skip", { dur: shownForS(), slot: "skip_all" });
      for (const { id } of cards) seen.add(id);
      end();
    },
    stop,
  };
  return player;
}
