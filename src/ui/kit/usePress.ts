import { useEffect, useState } from "react";
import { useSource } from "../../core/useSource";
import { createPress } from "./press";
import { useIsSheetOpen } from "./sheetGround";

/**
 * For the buttons of a screen that send something: `run` the work, disable them while `isBusy`, and give `said`
 * to a `StatusLine`. A sheet that opens again no longer says how it went the last time.
 */
export function usePress() {
  const isOpen = useIsSheetOpen();
  const [press] = useState(createPress);
  useEffect(() => {
    if (!isOpen) press.hush();
  }, [isOpen, press]);
  return { ...useSource(press), run: press.run, say: press.say, hush: press.hush };
}
