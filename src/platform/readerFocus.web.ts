import type { TakeReader } from "./readerFocus.types";

export const takeReader: TakeReader = (view) => {
  const heading = view as unknown as HTMLElement | null;
  const before = document.activeElement;
  // Each in the next frame: to give the focus makes the browser lay out the page at once.
  const frame = requestAnimationFrame(() => {
    // A field of the content may have taken the focus already.
    const isInside = heading?.closest("[role=dialog]")?.contains(document.activeElement);
    if (!isInside) heading?.focus({ preventScroll: true });
  });
  return () => {
    cancelAnimationFrame(frame);
    requestAnimationFrame(() => {
      if (before instanceof HTMLElement && before.isConnected) before.focus({ preventScroll: true });
    });
  };
};
