// What the app reports of itself: usage events, errors that nobody handled, and features used.
import { useEffect, useState } from "react";
import { KEYS } from "../../../core/config";
import * as featureMarks from "../../../core/featureMarks";
import { peek } from "../../../core/kept/storage";
import { queue } from "../../../core/navlog/queue";
import { record } from "../../../core/navlog/record";
import { flushNow } from "../../../core/navlog/upload";
import * as crashReporter from "../../../core/trouble/crashReporter";
import { clock } from "../../../core/trouble/traceLog";
import { Btn, Chip } from "../../../ui/kit";
import type { Palette } from "../../../ui/theme";
import { BEHAVIOURS, type Behaviour, behave, behaviour, taken } from "../standIn";
import { Fact, Section, useTick, Wrap } from "./parts";

/**
 * Derived from what taken() resolves to, so it follows any change there. Null is among its values
 * and is also the start value below.
 */
type Taken = Awaited<ReturnType<typeof taken>>;

function useTaken(): Taken {
  const [known, setKnown] = useState<Taken>(null);
  useEffect(() => {
    const look = async () => setKnown(await taken());
    void look();
    const timer = setInterval(look, 1000);
    return () => clearInterval(timer);
  }, []);
  return known;
}

/**
 * Hands over the index from 0 up to times - 1, so the 500 events carry n from 0 to 499.
 */
const repeat = (times: number, act: (index: number) => void): void => {
  for (let index = 0; index < times; index++) act(index);
};

/** Outside of everything that would catch it. */
function fail(): void {
  // Thrown from a timer, the error has left the press handler and React behind, so no caller can
  // catch it. Each call sets its own timer: three calls give three separate errors even though
  // each one throws.
  setTimeout(() => {
    throw new Error("Provoked on the diagnostics page");
  });
}

/**
 * One record stands for equal errors together with their number: a single record with count 3
 * reads "one error, 3 times". An empty list, or none at all while the server has not answered,
 * reads "none".
 */
const counted = (crashes: readonly { count?: number | undefined }[] = []): string =>
  crashes.length ? crashes.map(({ count }) => `one error, ${count} times`).join("; ") : "none";

export function Reports({ c }: { c: Palette }) {
  // The queue length, the waiting crashes and the last upload are plain reads during the render;
  // the tick renews them.
  useTick();
  // Undefined until the server tells its present behaviour, and no chip is lit until then.
  const [how, setHow] = useState<Behaviour>();
  useEffect(() => void behaviour().then(setHow), []);
  const atServer = useTaken();
  // A missing value becomes 0 or NaN here. Both count as false, so the fact below reads "never"
  // instead of showing a time.
  const lastUploadMs = Number(peek(KEYS.lastWifiSend));

  // The chip lights up only after the server has taken the new behaviour. If that call fails, the
  // old chip stays lit.
  async function choose(next: Behaviour): Promise<void> {
    await behave(next);
    setHow(next);
  }

  return (
    <>
      <Section title="Stand-in server" c={c}>
        <Wrap>
          {BEHAVIOURS.map((name) => (
            <Chip key={name} label={name} on={name === how} onPress={() => choose(name)} c={c} />
          ))}
        </Wrap>
      </Section>

      <Section title="Usage journal" c={c}>
        <Fact id="events-waiting" k="Waiting" v={String(queue.read().length)} c={c} />
        <Fact id="events-taken" k="At the server" v={String(atServer?.events ?? "?")} c={c} />
        <Fact id="last-upload" k="Last upload" v={lastUploadMs ? clock(lastUploadMs) : "never"} c={c} />
        <Wrap>
          <Btn title="One event" onPress={() => record("diagnostics", { n: 1 })} c={c} />
          <Btn title="500 events" onPress={() => repeat(500, (n) => record("diagnostics", { n }))} c={c} />
          <Btn title="Send" variant="ghost" onPress={() => flushNow(true)} c={c} />
        </Wrap>
      </Section>

      <Section title="Uncaught errors" c={c}>
        <Fact
          id="crashes-waiting"
          k="Waiting for the next start"
          v={counted(crashReporter.waiting())}
          c={c}
        />
        <Fact id="crashes-taken" k="At the server" v={counted(atServer?.crashes)} c={c} />
        <Wrap>
          <Btn title="Fail once" onPress={fail} c={c} />
          <Btn title="Fail three times" onPress={() => repeat(3, fail)} c={c} />
        </Wrap>
      </Section>

      <Section title="Feature marks" c={c}>
        <Fact id="marks-taken" k="At the server" v={String(atServer?.features?.length ?? "?")} c={c} />
        <Wrap>
          <Btn title="One mark" onPress={() => featureMarks.mark("diagnostics")} c={c} />
          <Btn title="20 marks" onPress={() => repeat(20, () => featureMarks.mark("diagnostics"))} c={c} />
          <Btn title="Send" variant="ghost" onPress={featureMarks.flush} c={c} />
        </Wrap>
      </Section>
    </>
  );
}
