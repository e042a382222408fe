// Listens for a report while the driver has the choice of kinds open: the first kind that is recognised ends it.
import { isWithin } from "../../core/elapsed";
import { caught, record } from "../../core/navlog/record";
import { note } from "../../core/trouble/traceLog";
import { getQueueDiagnostics, stopChatter } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { recogniser } from "../../platform/recogniser";
import type { ReportKind } from "./reportKinds";
import { matchKind } from "./reportVoiceKeywords";

type OnKind = (kind: ReportKind) => void;
type OnMessage = (text: string) => void;

/** The phone stops listening by itself; so often it is asked to go on. */
const MAX_RESTARTS = 6;

const MESSAGES: Readonly<Record<string, string>> = {
  "not-allowed": "rep_voice_mic_app",
  "service-not-allowed": "rep_voice_mic_app",
  "language-not-supported": "rep_voice_engine_app",
  network: "rep_voice_net",
  "audio-capture": "rep_voice_why_nomic",
};
/** So long after its last word the phone may still be understanding it. */
const ECHO_MS = 3000;
/** What the phone still makes of a sentence may change: "traffic" becomes "traffic accident". */
const SETTLED_MS = 700;
/** They only mean that nobody has said anything. */
const SILENCE: ReadonlySet<string> = new Set(["no-speech", "aborted"]);

interface Listening {
  onKind: OnKind;
  readonly onMessage: OnMessage;
  /** For the journal; null before the phone listens, and once it has an entry. */
  sinceMs: number | null;
  restarts: number;
  /** The unfinished sentence, and what takes it as it is when nothing more comes. */
  unfinished: string;
  timer: ReturnType<typeof setTimeout> | undefined;
  stop: () => void;
}

let current: Listening | null = null;

export const isRunning = (): boolean => current !== null;

function tell(listening: Listening, res: string, more: object = {}): void {
  record("listen_result", { res, ms: listening.sinceMs && Date.now() - listening.sinceMs, ...more });
  listening.sinceMs = null;
}

/** Ends the listening, whatever becomes of it. */
export function stop(): void {
  const listening = current;
  current = null;
  clearTimeout(listening?.timer);
  try {
    listening?.stop();
  } catch (error) {
    caught("listen.stop.abort")(error);
  }
}

let echo: { kind: ReportKind | null; atMs: number } = { kind: null, atMs: 0 };

/** The phone goes on warning and guiding while it listens, and hears itself. */
function noteEcho(): void {
  const kind = matchKind(getQueueDiagnostics().speakingText);
  if (kind) echo = { kind, atMs: Date.now() };
}

function understand(listening: Listening, text: string, isFinal: boolean): void {
  listening.unfinished = "";
  const kind = matchKind(text);
  if (kind && kind === echo.kind && isWithin(ECHO_MS, echo.atMs)) return;
  if (kind) {
    note(`метка голосом: ${kind}`);
    tell(listening, "match", { kind });
    stop();
    listening.onKind(kind);
  } else if (isFinal && text.trim()) {
    tell(listening, "nomatch");
    listening.onMessage(t("rep_voice_nomatch"));
  }
}

function hear(listening: Listening, text: string, isFinal: boolean): void {
  noteEcho();
  if (!isFinal && text === listening.unfinished) return;
  clearTimeout(listening.timer);
  if (isFinal) {
    understand(listening, text, true);
    return;
  }
  listening.unfinished = text;
  listening.timer = setTimeout(() => understand(listening, text, false), SETTLED_MS);
}

/** Throws when the phone cannot listen. */
function listen(listening: Listening): void {
  listening.stop = recogniser.listen(t("locale_speech"), {
    onResult: (transcripts, isFinal) => hear(listening, transcripts.join(" "), isFinal),
    onError(code) {
      if (SILENCE.has(code)) return;
      tell(listening, "error", { code });
      stop();
      listening.onMessage(t(MESSAGES[code] ?? "rep_voice_off"));
    },
    onEnd() {
      if (current !== listening) return;
      listening.restarts++;
      if (listening.restarts > MAX_RESTARTS) {
        tell(listening, "silence");
        stop();
        return;
      }
      try {
        listen(listening);
      } catch {
        current = null;
      }
    },
  });
}

/**
 * Gives the first kind that is recognised to `onKind`, and every word for the driver to `onMessage`. False when
 * the phone cannot listen, or the caller did not want it any more before it could.
 */
export async function start(onKind: OnKind, onMessage: OnMessage): Promise<boolean> {
  if (current) {
    current.onKind = onKind;
    return true;
  }
  const listening: Listening = {
    onKind,
    onMessage,
    sinceMs: null,
    restarts: 0,
    unfinished: "",
    timer: undefined,
    stop() {},
  };
  current = listening;
  const giveUp = (message: string): false => {
    if (current === listening) {
      current = null;
      onMessage(t(message));
    }
    return false;
  };
  try {
    const { granted } = await recogniser.requestPermission();
    if (!granted) {
      tell(listening, "no_perm");
      return giveUp("rep_voice_mic_app");
    }
  } catch {
    return giveUp("rep_voice_engine_app");
  }
  // Closed while the phone asked: nobody would ever end the listening.
  if (current !== listening) return false;
  listening.sinceMs = Date.now();
  // Whoever tells of "a table by the water" would report water on the road.
  stopChatter();
  try {
    listen(listening);
    return true;
  } catch {
    return giveUp("rep_voice_off");
  }
}
