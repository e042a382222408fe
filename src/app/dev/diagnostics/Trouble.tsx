/*
 * Makes the simulated phone fail on purpose: storage that refuses to be written or read, and a
 * clock moved by an hour. The switches are kept in local state and handed on to the phone, while
 * the time is read anew at each drawing.
 */
import { useState } from "react";
import { simulatedPhone } from "../../../platform/simulatedPhone";
import { Btn, ToggleRow } from "../../../ui/kit";
import type { Palette } from "../../../ui/theme";
import { Fact, Section, useTick, Wrap } from "./parts";

/** What can go wrong with the phone itself; its effect shows in the other sections. */
export function Trouble({ c }: { c: Palette }) {
  // Moving the clock sets no state here, so the tick brings the new time into its row. It stands
  // before the early return because hooks have to run at each drawing.
  useTick();
  const [broken, setBroken] = useState({ read: false, write: false });
  if (!simulatedPhone) return null;
  const { breakStore, jumpClock } = simulatedPhone;

  // Sends both flags together, so that switching one keeps the other: with read already true, {
  // write: true } gives { read: true, write: true }.
  function change(next: Partial<typeof broken>): void {
    const now = { ...broken, ...next };
    setBroken(now);
    breakStore(now);
  }

  return (
    <Section title="Trouble" c={c}>
      <ToggleRow title="Storage is full" value={broken.write} onChange={(write) => change({ write })} c={c} />
      <ToggleRow
        title="Storage cannot be read"
        value={broken.read}
        onChange={(read) => change({ read })}
        c={c}
      />
      <Fact id="clock" k="Clock" v={new Date().toLocaleString("en-GB")} c={c} />
      <Wrap>
        <Btn title="An hour back" onPress={() => jumpClock(-60)} c={c} />
        <Btn title="An hour on" onPress={() => jumpClock(60)} c={c} />
      </Wrap>
    </Section>
  );
}
