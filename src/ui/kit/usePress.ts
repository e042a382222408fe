import { useCallback, useEffect, useState } from "react";
import { useSource } from "../../core/screens/useSource";
import { createPress } from "./press";
import { useIsSheetOpen } from "./sheetGround";

/**
 * For the buttons of a screen that send something: `run` the work, disable them while `isBusy`, and give `said`
 * to a `StatusLine`. A sheet that opens again no longer says how it went the last time.
 *
 * `shown` is what a press changes, such as whether something is saved. Once it did change, an error is over: only its
 * reply was lost, and whoever tried again would take it back.
 */
export function usePress(shown?: unknown) {
  const isOpen = useIsSheetOpen();
  const [press] = useState(createPress);
  useEffect(() => {
    if (!isOpen) press.hush();
  }, [isOpen, press]);
  const { isBusy, said } = useSource(press);
  const [before, setBefore] = useState(shown);
  const run: typeof press.run = useCallback(
    (work) => {
      setBefore(shown);
      return press.run(work);
    },
    [press, shown],
  );
  const isOver = said?.tone === "danger" && !Object.is(before, shown);
  return { isBusy, said: isOver ? null : said, run, say: press.say, hush: press.hush };
}
