import { useCallback, useState } from "react";
import { useIsSheetOpen, useSheetScrollTop } from "./sheetGround";

/**
 * For a screen that can show how others see what it edits: whether it does, and what changes that. A closed sheet
 * keeps what it shows; whoever opens it again comes to edit.
 */
export function usePreview(): readonly [isPreview: boolean, look: (asOthers: boolean) => void] {
  const [isPreview, setPreview] = useState(false);
  const scrollToTop = useSheetScrollTop();
  const isOpen = useIsSheetOpen();
  const [wasOpen, setWasOpen] = useState(isOpen);
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen);
    if (isOpen) setPreview(false);
  }
  const look = useCallback(
    (asOthers: boolean): void => {
      setPreview(asOthers);
      scrollToTop();
    },
    [scrollToTop],
  );
  return [isPreview, look];
}
