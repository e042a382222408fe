import { createContext, use, useCallback, useDeferredValue, useMemo, useState } from "react";
import { Sheet, type SheetProps } from "../ui/kit";
import type { Filling, HandoffSlot } from "./handoff";
import { type NavContext, ScreenNavContext, useNav } from "./NavContext";
import { isCopy } from "./screenStack";
import type { ScreenId } from "./screens";

interface ScreenSheetProps extends Omit<SheetProps, "open" | "z" | "onClose"> {
  id: ScreenId;
  /** For a screen that may lie on the stack several times: each copy has a sheet of its own. */
  copy?: number;
}

const OpenedContext = createContext<Filling | null>(null);

/** The sheet of one screen: shown while the screen is on the stack, in the place that it has there. */
export function ScreenSheet({ id, copy = 0, ...sheet }: ScreenSheetProps) {
  const nav = useNav();
  const z = nav.stack.findIndex((screen) => isCopy(screen, { id, copy }));
  const { close } = nav;
  const closeThis = useCallback(() => close({ id, copy }), [close, id, copy]);
  return (
    <ScreenNavContext value={useNavWhileOpen(nav, id, closeThis)}>
      <OpenedContext value={useOpened(id, copy)}>
        <Sheet {...sheet} open={z >= 0} z={z} onClose={closeThis} />
      </OpenedContext>
    </ScreenNavContext>
  );
}

/** What a copy of a screen was opened with; after it closed, what it showed last. */
export function useOpened(id: ScreenId, copy: number): Filling | null {
  const opened = useNav().stack.find((screen) => isCopy(screen, { id, copy }))?.opened;
  const [last, setLast] = useState<Filling | null>(opened ?? null);
  if (opened !== undefined && opened !== last) setLast(opened);
  return opened === undefined ? last : opened;
}

/** What the opener of this screen put into the slot. It stays the same for as long as the screen shows it. */
export function useHandoff<T>(slot: HandoffSlot<T>): T | null {
  const opened = use(OpenedContext);
  const [value] = useState(() => slot.valueIn(opened));
  return value;
}

/**
 * What the screen itself hears of the stack. Nearly every screen listens, and many stay built: were all
 * redrawn at once for every change, the sheet that opens would stutter. So an open screen hears of it
 * when there is time, and a closed one of nothing after its own closing.
 */
function useNavWhileOpen(nav: NavContext, id: ScreenId, close: () => void): NavContext {
  const latest = useDeferredValue(nav);
  const [heard, setHeard] = useState(latest);
  if (heard !== latest && (latest.isOpen(id) || heard.isOpen(id))) setHeard(latest);
  return useMemo(() => ({ ...heard, close }), [heard, close]);
}
