// Which screens lie over the map, and whether the side drawer is open. Every operation takes effect at
// once, so that several in a row each meet what the one before left.
import { mark } from "../core/featureMarks";
import { createState, type Source, setFields } from "../core/state/state";
import { type Filling, fillingFor } from "./handoff";
import { markOf, type ScreenId } from "./screens";

/** A screen on the stack. It stays the same object for as long as it shows the same. */
export interface OpenScreen {
  readonly id: ScreenId;
  /** Tells the copies of one screen apart, from 0 on. */
  readonly copy: number;
  readonly opened: Filling | null;
}

export interface Screens {
  /** Bottom first. An id may stand on it more than once, never twice in a row. */
  stack: readonly OpenScreen[];
  drawerOpen: boolean;
  /** The bottom screen was opened from the drawer, which comes back when it closes. */
  cameFromDrawer: boolean;
}

const NOTHING_OPEN: Screens = { stack: [], drawerOpen: false, cameFromDrawer: false };

export interface ScreenStack extends Source<Screens> {
  /**
   * Brings a screen to the front, with what its slot was filled with last. One that is there already closes
   * the drawer, and begins afresh if the slot was filled again.
   */
  open(id: ScreenId): void;
  /** Closes the screen in front; with `own` only if that is the one. */
  close(own?: Pick<OpenScreen, "id" | "copy">): void;
  /** Gives what closes the screen that is in front now, unless it was left or another one lies over it by then. */
  closer(): () => void;
  closeAll(): void;
  /** Leaves the screen in front alone on the stack. */
  closeOthers(): void;
  openDrawer(): void;
  closeDrawer(): void;
  /**
   * Gives whether neither a screen nor the menu opened or closed since. For what opens one only after an answer: by then the user may
   * be busy with something else.
   */
  unmoved(): () => boolean;
}

export const isCopy = (a: Pick<OpenScreen, "id" | "copy">, b: Pick<OpenScreen, "id" | "copy">): boolean =>
  a.id === b.id && a.copy === b.copy;

function freeCopy(stack: readonly OpenScreen[], id: ScreenId): number {
  let copy = 0;
  while (stack.some((screen) => isCopy(screen, { id, copy }))) copy++;
  return copy;
}

/** The stack after a screen was opened. */
function withOpened(stack: readonly OpenScreen[], id: ScreenId): readonly OpenScreen[] {
  const opened = fillingFor(id);
  const front = stack.at(-1);
  if (front?.id !== id) return [...stack, { id, copy: freeCopy(stack, id), opened }];
  return front.opened === opened ? stack : [...stack.slice(0, -1), { ...front, opened }];
}

export function createScreenStack(): ScreenStack {
  const screens = createState(NOTHING_OPEN);
  const change = (part: Partial<Screens>) => setFields(screens, part);
  function close(own?: Pick<OpenScreen, "id" | "copy">): void {
    const { stack, drawerOpen, cameFromDrawer } = screens.read();
    const front = stack.at(-1);
    if (!front || (own && !isCopy(front, own))) return;
    const isLast = stack.length === 1;
    change({
      stack: stack.slice(0, -1),
      drawerOpen: drawerOpen || (isLast && cameFromDrawer),
      cameFromDrawer: cameFromDrawer && !isLast,
    });
  }
  return {
    read: screens.read,
    onChange: screens.onChange,
    open(id) {
      const { stack, drawerOpen, cameFromDrawer } = screens.read();
      if (stack.at(-1)?.id !== id) mark(markOf(id));
      change({
        stack: withOpened(stack, id),
        drawerOpen: false,
        cameFromDrawer: stack.length === 0 ? drawerOpen : cameFromDrawer,
      });
    },
    close,
    closer() {
      const front = screens.read().stack.at(-1);
      return () => {
        if (screens.read().stack.at(-1) === front) close();
      };
    },
    closeAll: () => change({ stack: NOTHING_OPEN.stack, cameFromDrawer: false }),
    closeOthers: () => change({ stack: screens.read().stack.slice(-1) }),
    openDrawer() {
      mark("drawer_open");
      change({ drawerOpen: true });
    },
    closeDrawer: () => change({ drawerOpen: false }),
    unmoved() {
      const { stack, drawerOpen } = screens.read();
      return () => screens.read().stack === stack && screens.read().drawerOpen === drawerOpen;
    },
  };
}
