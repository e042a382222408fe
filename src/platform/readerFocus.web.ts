import type { TakeReader } from "./readerFocus.types";

export const takeReader: TakeReader = (view) => {
  const area = view as unknown as HTMLElement | null;
  const before = document.activeElement;
  // A field of the content may have taken the focus already.
  if (!area?.contains(before)) area?.focus({ preventScroll: true });
  return () => {
    if (before instanceof HTMLElement && before.isConnected) before.focus({ preventScroll: true });
  };
};
