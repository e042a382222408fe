// The buttons that tell the voice how much to say.
import { mark } from "../../core/featureMarks";
import { createState } from "../../core/state";
import { type GuideMode, getMode, setMode } from "../../drive/guide/guideMode";
import * as guide from "../../drive/guide/narrator";
import { getVoice } from "../../drive/voice/voicePref";
import { type SoundLevel, sayApp, setSoundLevel } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { location } from "../../platform/location";
import * as drive from "./drive";
import { showNote } from "./notes";

interface VoiceControls {
  level: SoundLevel;
  mode: GuideMode;
  /** The speech engine that the user chose. */
  engine: string;
}

const state = createState<VoiceControls>({ level: "all", mode: "guide", engine: "" });
export const { read, onChange } = state;

const NEXT: Readonly<Record<SoundLevel, SoundLevel>> = { all: "alerts", alerts: "off", off: "all" };

/** Not stored: every start of the app begins with everything. */
export function cycleSound(): void {
  const level = NEXT[read().level];
  state.set({ ...read(), level });
  setSoundLevel(level);
  mark("mute");
  if (level !== "alerts") return;
  sayApp(() => t("snd_alerts"));
  showNote(t("snd_alerts_hint"));
}

/** Takes what is stored, which other screens change, too. */
export async function loadVoice(): Promise<void> {
  const [mode, { e: engine }] = await Promise.all([getMode(), getVoice()]);
  const now = read();
  if (mode !== now.mode || engine !== now.engine) state.set({ ...now, mode, engine });
}

export async function setGuideMode(mode: GuideMode): Promise<void> {
  if (mode === read().mode) return;
  state.set({ ...read(), mode });
  await setMode(mode);
  guide.setOptedIn(mode === "companion");
  if (drive.read().running) {
    sayApp(() => t(mode === "companion" ? "mode_companion_on" : "mode_guide_on"));
  }
}

/** Tells what lies around now. */
export async function narrateNow(): Promise<void> {
  try {
    const at = await location.lastKnown();
    if (!at) return;
    mark("narrate");
    await guide.tellNow(at.lat, at.lon);
  } catch {
    // The driver presses again.
  }
}
