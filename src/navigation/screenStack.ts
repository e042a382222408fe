// Which screens lie over the map, and whether the side drawer is open. Every operation takes effect at
// once, so that several in a row each meet what the one before left.
import { mark } from "../core/featureMarks";
import { createState, type Source, setFields } from "../core/state";
import { markOf, type ScreenId } from "./screens";

export interface Screens {
  /** Bottom first. An id may stand on it more than once, never twice in a row. */
  stack: readonly ScreenId[];
  drawerOpen: boolean;
  /** The bottom screen was opened from the drawer, which comes back when it closes. */
  cameFromDrawer: boolean;
}

const NOTHING_OPEN: Screens = { stack: [], drawerOpen: false, cameFromDrawer: false };

export interface ScreenStack extends Source<Screens> {
  /** Brings a screen to the front; one that is there already only closes the drawer. */
  open(id: ScreenId): void;
  /** Closes the screen in front, whichever one asks. */
  close(): void;
  closeAll(): void;
  /** Leaves the screen in front alone on the stack. */
  closeOthers(): void;
  openDrawer(): void;
  closeDrawer(): void;
}

export function createScreenStack(): ScreenStack {
  const screens = createState(NOTHING_OPEN);
  const change = (part: Partial<Screens>) => setFields(screens, part);
  return {
    read: screens.read,
    onChange: screens.onChange,
    open(id) {
      const { stack, drawerOpen, cameFromDrawer } = screens.read();
      const isInFront = stack.at(-1) === id;
      if (!isInFront) mark(markOf(id));
      change({
        stack: isInFront ? stack : [...stack, id],
        drawerOpen: false,
        cameFromDrawer: stack.length === 0 ? drawerOpen : cameFromDrawer,
      });
    },
    close() {
      const { stack, drawerOpen, cameFromDrawer } = screens.read();
      if (stack.length === 0) return;
      const isLast = stack.length === 1;
      change({
        stack: stack.slice(0, -1),
        drawerOpen: drawerOpen || (isLast && cameFromDrawer),
        cameFromDrawer: cameFromDrawer && !isLast,
      });
    },
    closeAll: () => change({ stack: NOTHING_OPEN.stack, cameFromDrawer: false }),
    closeOthers: () => change({ stack: screens.read().stack.slice(-1) }),
    openDrawer() {
      mark("drawer_open");
      change({ drawerOpen: true });
    },
    closeDrawer: () => change({ drawerOpen: false }),
  };
}
