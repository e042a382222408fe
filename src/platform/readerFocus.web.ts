import type { TakeReader } from "./readerFocus.types";

export const takeReader: TakeReader = (view) => {
  const heading = view as unknown as HTMLElement | null;
  const before = document.activeElement;
  // A field of the content may have taken the focus already.
  if (!heading?.closest("[role=dialog]")?.contains(before)) heading?.focus({ preventScroll: true });
  return () => {
    if (before instanceof HTMLElement && before.isConnected) before.focus({ preventScroll: true });
  };
};
