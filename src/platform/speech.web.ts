import type { SoundEnd } from "./audio.types";
import { pace } from "./browser/clock";
import { begun, controls, startOption } from "./browser/phone";
import type { PhoneVoice, Speech, Utterance } from "./speech.types";

// The browser's own speech engine speaks when it has voices. A browser without any, as the one that
// tests run in, gets a silent stand-in that takes about as long as a voice would.

const browserEngine = typeof speechSynthesis === "undefined" ? null : speechSynthesis;
const LIST_WAIT_MS = 300;

/** Browsers fill their list of voices a moment after the page has loaded. */
const listed = new Promise<void>((resolve) => {
  if (!browserEngine || browserEngine.getVoices().length) return resolve();
  browserEngine.addEventListener("voiceschanged", () => resolve(), { once: true });
  setTimeout(resolve, LIST_WAIT_MS);
});

const standInVoices = (languages: readonly string[]): PhoneVoice[] =>
  languages.flatMap((language) =>
    (["Female", "Male"] as const).map((gender) => ({
      identifier: `${language}-${gender.toLowerCase()}`,
      name: `${gender} ${language}`,
      language,
      quality: "Enhanced" as const,
    })),
  );

const chosen = startOption("voices");

export const speechControls = controls("speech", {
  /** Set, it takes the place of the browser's voices: ?voices=ru,en or ?voices=none from the start. */
  voices: chosen ? standInVoices(chosen.split(",").filter((code) => code !== "none")) : null,
  /** What the stand-in does with the next utterances. */
  fault: null as null | "refuses" | "fails" | "breaks off" | "hangs",
  /** How long the stand-in takes before its first sound. */
  startDelayMs: 0,
  msPerCharacter: 65,
  standInVoices,
  /** Another app or script context takes the engine. */
  interrupt: silence,
});

interface Speaking {
  text: string;
  its: Utterance;
  event: Record<string, unknown>;
  isOver?: boolean;
  timer?: ReturnType<typeof setTimeout>;
  /** The browser forgets an utterance that nobody holds, and its end never comes. */
  held?: SpeechSynthesisUtterance;
}

/** The first of them speaks. */
let line: Speaking[] = [];

function end(one: Speaking, how: SoundEnd): void {
  if (one.isOver) return;
  one.isOver = true;
  clearTimeout(one.timer);
  Object.assign(one.event, { how, endMs: Date.now() });
  if (line[0] === one) {
    line = line.slice(1);
    next();
  }
  one.its.onEnd(how);
}

function silence(): void {
  const all = line;
  line = [];
  browserEngine?.cancel();
  for (const one of all) {
    clearTimeout(one.timer);
    // A phone reports the end a little after it has fallen silent.
    one.timer = setTimeout(() => end(one, "stopped"));
  }
}

function begins(one: Speaking): void {
  Object.assign(one.event, { how: "speaking", startMs: Date.now() });
  one.its.onStart?.();
}

function next(): void {
  const one = line[0];
  if (!one) return;
  // No voice speaks as fast as time may pass.
  const voices = speechControls.voices || pace() > 1 ? [] : (browserEngine?.getVoices() ?? []);
  if (browserEngine && voices.length) speakInBrowser(browserEngine, voices, one);
  else standIn(one);
}

function speakInBrowser(
  engine: SpeechSynthesis,
  voices: readonly SpeechSynthesisVoice[],
  one: Speaking,
): void {
  const { text, its } = one;
  const utterance = new SpeechSynthesisUtterance(text);
  utterance.lang = its.language;
  utterance.voice = voices.find(({ voiceURI }) => voiceURI === its.voice) ?? null;
  utterance.pitch = its.pitch ?? 1;
  utterance.rate = its.rate;
  utterance.onstart = () => begins(one);
  utterance.onend = () => end(one, "done");
  utterance.onerror = ({ error }) =>
    end(one, error === "canceled" || error === "interrupted" ? "stopped" : "failed");
  one.held = utterance;
  engine.speak(utterance);
}

function standIn(one: Speaking): void {
  const { fault, startDelayMs, msPerCharacter } = speechControls;
  if (fault === "hangs") return;
  const speakMs = (one.text.length * msPerCharacter) / one.its.rate;
  one.timer = setTimeout(() => {
    if (fault === "fails") return end(one, "failed");
    begins(one);
    const breaksOff = fault === "breaks off";
    one.timer = setTimeout(() => end(one, breaksOff ? "failed" : "done"), breaksOff ? speakMs / 2 : speakMs);
  }, startDelayMs);
}

export const speech: Speech = {
  async voices() {
    if (speechControls.voices) return speechControls.voices;
    await listed;
    const own = browserEngine?.getVoices() ?? [];
    return own.length
      ? own.map(({ voiceURI, name, lang }) => ({
          identifier: voiceURI,
          name,
          language: lang,
          quality: "Default",
        }))
      : standInVoices(["ru-RU", "en-US", "th-TH"]);
  },
  speak(text, its) {
    if (speechControls.fault === "refuses") throw new Error("The speech engine refuses");
    const { language, voice, pitch, rate } = its;
    line = [...line, { text, its, event: begun("spoke", { text, language, voice, pitch, rate }) }];
    if (line.length === 1) next();
  },
  async stop() {
    silence();
  },
};
