// What the driver hears now, and what the sound buttons offer next.

import { useSource } from "../../../core/screens/useSource";
import { derive } from "../../../core/state/derive";
import { onVoiceState, type SoundLevel, state } from "../../../drive/voice/voiceQueue";
import { t } from "../../../i18n/engine";
import * as voiceControls from "../../root/voiceControls";

export const voiceState = { read: state, onChange: onVoiceState };

/** What the next press does. */
const OFFER = { all: "snd_alerts", alerts: "btn_mute", off: "btn_sound_on" } as const;
export const soundOffer = (level: SoundLevel): string => t(OFFER[level]);

export const useSoundLevel = (): SoundLevel => useSource(voiceControls, (its) => its.level);

const isHeard = derive([voiceState, voiceControls], ({ speaking }, { level }) => speaking && level !== "off");
export const useIsHeard = (): boolean => useSource(isHeard);

/** A story can be cut short; what the driver must know cannot. */
export const useTellsStory = (): boolean =>
  useSource(voiceState, ({ speaking, kind }) => speaking && (kind === "guide" || kind === "poi"));
