// The buttons that tell the voice how much to say.

import { mark } from "../../core/featureMarks";
import { derive } from "../../core/state/derive";
import { createState } from "../../core/state/state";
import { getVoice, voicePref } from "../../drive/voice/voicePref";
import { type SoundLevel, sayApp, setSoundLevel } from "../../drive/voice/voiceQueue";
import { type GuideMode, getMode, guideMode, setMode } from "../../guide/guideMode";
import * as guide from "../../guide/narrator";
import { t } from "../../i18n/engine";
import { hereFor } from "../../map/positionNow";
import { showNote } from "../../ui/kit/note";
import * as drive from "./drive";

interface VoiceControls {
  level: SoundLevel;
  mode: GuideMode;
  /** The speech engine that the user chose. */
  engine: string;
}

/** Not stored: every start of the app begins with everything. */
const levelNow = createState<SoundLevel>("all");
export const { read, onChange } = derive(
  [levelNow, guideMode.source, voicePref.source],
  (level, mode, { e: engine }): VoiceControls => ({ level, mode, engine }),
);

const NEXT: Readonly<Record<SoundLevel, SoundLevel>> = { all: "alerts", alerts: "off", off: "all" };

export function cycleSound(): void {
  const level = NEXT[levelNow.read()];
  levelNow.set(level);
  setSoundLevel(level);
  mark("mute");
  if (level !== "alerts") return;
  sayApp(() => t("snd_alerts"));
  showNote(t("snd_alerts_hint"));
}

/** So that the buttons show the user's choices from the first moment. */
export const loadVoice = () => Promise.all([getMode(), getVoice()]);

export async function setGuideMode(mode: GuideMode): Promise<void> {
  if (mode === read().mode) return;
  await setMode(mode);
  guide.setOptedIn(mode === "companion");
  if (drive.read().running) {
    sayApp(() => t(mode === "companion" ? "mode_companion_on" : "mode_guide_on"));
  }
}

/** Tells what lies around now. */
export async function narrateNow(): Promise<void> {
  try {
    const at = await hereFor("root.narrate");
    if (!at) return;
    mark("narrate");
    await guide.tellNow(at.lat, at.lon);
  } catch {
    // The driver presses again.
  }
}
