/*
 * Asks for a newer version of the app at the touch of a button and shows the answer as a line of
 * text below it. A press goes through `run` to `outcome`, whose translated text comes back as
 * `said`.
 */
import { isOnTrip } from "../../drive/trip/running";
import { t } from "../../i18n/engine";
import { Btn, Txt, usePress } from "../../ui/kit";
import { FS } from "../../ui/theme";

/** How the app hears of its own new versions. */
export interface Updates {
  check(how: { force: true }): Promise<{ code: number; version?: string } | null>;
  /** Nobody answered the last time. */
  lastCheckFailed(): boolean;
}

async function outcome(updates: Updates): Promise<string> {
  const found = await updates.check({ force: true });
  // Null alone does not tell "up to date" from "no answer", so `lastCheckFailed` is asked, and
  // only once the check is over.
  if (!found) return t(updates.lastCheckFailed() ? "upd_check_fail" : "upd_latest");
  return t(isOnTrip.read() ? "upd_found_trip" : "upd_found", { v: found.version || found.code });
}

export function UpdateCheck({ updates }: { updates: Updates }) {
  const { isBusy, said, run } = usePress();
  const look = () => run(async () => ({ text: await outcome(updates) }));
  return (
    <>
      <Btn
        block
        variant="ghost"
        title={t(isBusy ? "upd_checking" : "upd_btn")}
        onPress={() => void look()}
        testID="check-update"
      />
      {said ? (
        <Txt size={FS.cap} dim center aria-live="polite" testID="update-message">
          {said.text}
        </Txt>
      ) : null}
    </>
  );
}
