// What sheets lie on, and what each sheet is to the sheets opened from its own content.
import { createContext, type ReactNode, type RefCallback, useContext } from "react";
import { createState, type Source } from "../../core/state/state";

interface OpenSheet {
  id: string;
  level: number;
}

/** The open sheets of one ground, the uppermost last. */
export interface SheetPile extends Source<readonly OpenSheet[]> {
  /** A sheet opened or changed its level; gives the function that takes it off. */
  lay(id: string, level: number): () => void;
}

export function createPile(): SheetPile {
  const sheets = createState<readonly OpenSheet[]>([]);
  const without = (id: string) => sheets.read().filter((sheet) => sheet.id !== id);
  return {
    read: sheets.read,
    onChange: sheets.onChange,
    lay(id, level) {
      // The sort keeps the order of equals: of two on one level the newer lies above.
      sheets.set([...without(id), { id, level }].sort((a, b) => a.level - b.level));
      return () => sheets.set(without(id));
    },
  };
}

/** What scrolls in the body of a sheet. */
export interface ScrollingBody {
  scrollTo(place: { y: number; animated: boolean }): void;
}

export interface SheetGround {
  /** False while the ground itself is closed: nothing on it can be open then. */
  isOpen: boolean;
  /** Nothing lies over it. */
  isInFront: boolean;
  pile: SheetPile;
  /** A ref for what scrolls: the sheet's own body or, where the content fills it, the content's. */
  holdBody: RefCallback<ScrollingBody>;
  scrollToTop(): void;
  /** Draws a sheet over the whole ground; without it a sheet is drawn where it stands. */
  put?(id: string, sheet: ReactNode): void;
}

/** Outside any sheet lies the main screen, which is always open. */
export const SheetContext = createContext<SheetGround>({
  isOpen: true,
  isInFront: true,
  pile: createPile(),
  holdBody() {},
  scrollToTop() {},
});

/** Scrolls the body of the sheet that holds the caller back to its top, at once. */
export const useSheetScrollTop = (): (() => void) => useContext(SheetContext).scrollToTop;

/** Whether the sheet that holds the caller is open: a closed one keeps what it shows. */
export const useIsSheetOpen = (): boolean => useContext(SheetContext).isOpen;

/** The same, and nothing lies over it. */
export function useIsSheetSeen(): boolean {
  const { isOpen, isInFront } = useContext(SheetContext);
  return isOpen && isInFront;
}

/** For a camera or anything else in a sheet that must end with it: a closed sheet keeps its content. */
export const WhileOpen = ({ children }: { children: ReactNode }): ReactNode => useIsSheetOpen() && children;
