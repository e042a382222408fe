// Gives every screen the screen stack: to open others, to close itself, to know when it is shown.
import { createContext, type ReactNode, use, useMemo, useState } from "react";
import { useSource } from "../core/screens/useSource";
import { createScreenStack, type OpenScreen, type ScreenStack } from "./screenStack";
import type { ScreenId } from "./screens";

/** A new value comes with every change of the stack or the drawer; the operations stay the same ones. */
export interface NavContext
  extends Pick<
    ScreenStack,
    "open" | "closer" | "closeAll" | "closeOthers" | "openDrawer" | "closeDrawer" | "unmoved"
  > {
  /** Bottom first. */
  stack: readonly OpenScreen[];
  drawerOpen: boolean;
  /** Closes the screen that calls it, unless another one lies over it by now. */
  close: ScreenStack["close"];
  /** The screen is on the stack, be it in front or not. */
  isOpen(id: ScreenId): boolean;
}

const NavContext = createContext<NavContext | null>(null);

/**
 * What the screen in a sheet hears instead. It is a context of its own, because React runs whoever reads a
 * context for a change of any provider above, also of one that a nearer provider hides.
 */
export const ScreenNavContext = createContext<NavContext | null>(null);

export function NavProvider({ children }: { children?: ReactNode }) {
  const [screens] = useState(createScreenStack);
  const { stack, drawerOpen } = useSource(screens);
  const value = useMemo<NavContext>(
    () => ({
      stack,
      drawerOpen,
      isOpen: (id) => stack.some((screen) => screen.id === id),
      open: screens.open,
      close: screens.close,
      closer: screens.closer,
      closeAll: screens.closeAll,
      closeOthers: screens.closeOthers,
      openDrawer: screens.openDrawer,
      closeDrawer: screens.closeDrawer,
      unmoved: screens.unmoved,
    }),
    [screens, stack, drawerOpen],
  );
  return <NavContext value={value}>{children}</NavContext>;
}

export function useNav(): NavContext {
  const value = use(ScreenNavContext) ?? use(NavContext);
  if (!value) throw new Error("useNav вызван вне NavProvider");
  return value;
}
