// One press at a time: while its work goes on, nothing else is begun, and at its end the screen says how it went.
import { createLatest } from "../../core/asking/latest";
import { caught } from "../../core/navlog/record";
import { createState, type Source, setFields } from "../../core/state/state";
import { t } from "../../i18n/engine";

/** Goes into a `StatusLine` as it is. */
export interface Said {
  text: string;
  tone?: "good" | "danger" | "accent" | "dim";
}

interface PressState {
  isBusy: boolean;
  said: Said | null;
}

export interface Press extends Source<PressState> {
  /** Does nothing while busy. `work` gives what there is to say, or null. */
  run(work: () => Promise<Said | null>): Promise<void>;
  /** For what the screen has to say of anything else, whether a press is under way or not. */
  say(said: Said | null): void;
  /** What was said is over, and what the work under way will say as well. */
  hush(): void;
}

const IDLE: PressState = { isBusy: false, said: null };

/** What it says goes after `saidForMs`, or else stays until the next press. A failure always stays. */
export function createPress(saidForMs?: number): Press {
  const state = createState(IDLE);
  const latest = createLatest();
  function say(said: Said | null): void {
    setFields(state, { said });
    if (!said || !saidForMs || said.tone === "danger") return;
    setTimeout(() => {
      if (state.read().said === said) setFields(state, { said: null });
    }, saidForMs);
  }
  return {
    read: state.read,
    onChange: state.onChange,
    async run(work) {
      if (state.read().isBusy) return;
      const isWanted = latest.begin();
      state.set({ isBusy: true, said: null });
      let said: Said | null;
      try {
        said = await work();
      } catch (error) {
        caught("press.run")(error);
        said = { text: t("sf_err_other"), tone: "danger" };
      }
      setFields(state, { isBusy: false });
      if (said && isWanted()) say(said);
    },
    say,
    hush() {
      latest.end();
      say(null);
    },
  };
}
