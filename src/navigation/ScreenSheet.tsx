import { useDeferredValue, useState } from "react";
import { Sheet, type SheetProps } from "../ui/kit";
import { type NavContext, ScreenNavContext, useNav } from "./NavContext";
import type { ScreenId } from "./screens";

interface ScreenSheetProps extends Omit<SheetProps, "open" | "z" | "onClose"> {
  id: ScreenId;
}

/** The sheet of one screen: shown while the screen is on the stack, in the place that it has there. */
export function ScreenSheet({ id, ...sheet }: ScreenSheetProps) {
  const nav = useNav();
  return (
    <ScreenNavContext value={useNavWhileOpen(nav, id)}>
      <Sheet {...sheet} open={nav.isOpen(id)} z={nav.depth(id)} onClose={nav.close} />
    </ScreenNavContext>
  );
}

/**
 * What the screen itself hears of the stack. Nearly every screen listens, and many stay built: were all
 * redrawn at once for every change, the sheet that opens would stutter. So an open screen hears of it
 * when there is time, and a closed one of nothing after its own closing.
 */
function useNavWhileOpen(nav: NavContext, id: ScreenId): NavContext {
  const latest = useDeferredValue(nav);
  const [heard, setHeard] = useState(latest);
  if (heard !== latest && (latest.isOpen(id) || heard.isOpen(id))) setHeard(latest);
  return heard;
}
