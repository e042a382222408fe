/*
 * Offers the voice, the system that speaks and the sound of a medal. The first two share one
 * stored preference and go through choose, which changes one part and leaves the other. The medal
 * sound has a store of its own and is written directly. The card keeps no state, so each row shows
 * what its source holds.
 */
import { useSource } from "../../core/screens/useSource";
import { type MedalSound, medalSound } from "../../drive/voice/medals";
import { type VoicePref, voicePref } from "../../drive/voice/voicePref";
import { forgetPhoneVoice } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { Card, Labelled, Seg } from "../../ui/kit";

const MEDAL_SOUNDS: readonly MedalSound[] = ["voice", "sound", "off"];

/** Who speaks, from the next sentence on, and how a medal is announced. */
export function VoiceEngineCard() {
  const { e, g } = useSource(voicePref.source);
  // The part is merged into the preference as change hands it over, not into the values of this
  // render, so two quick taps on different rows do not undo each other. Forgetting the phone's
  // voice waits until the change is done.
  const choose = (part: Partial<VoicePref>) => {
    void voicePref.change((pref) => ({ ...pref, ...part })).then(forgetPhoneVoice);
  };
  return (
    <>
      <Card>
        <Labelled caption={t("lbl_voice")}>
          <Seg
            items={[
              { key: "m", label: t("gender_m") },
              { key: "f", label: t("gender_f") },
            ]}
            value={g}
            onChange={(gender) => choose({ g: gender })}
            testID="voice-gender"
          />
        </Labelled>
        <Labelled caption={t("lbl_system")}>
          <Seg
            items={[
              { key: "gemini", label: t("hud_eng_gemini") },
              { key: "yandex", label: t("hud_eng_yandex") },
              { key: "google", label: t("hud_eng_google") },
              { key: "phone", label: t("hud_eng_phone") },
            ]}
            value={e}
            onChange={(engine) => choose({ e: engine })}
            testID="voice-engine"
          />
        </Labelled>
      </Card>
      <Card>
        <Labelled caption={t("medal_snd_title")}>
          <Seg
            items={MEDAL_SOUNDS.map((key) => ({ key, label: t(`medal_snd_${key}`) }))}
            value={useSource(medalSound.source)}
            onChange={(sound) => void medalSound.write(sound)}
            testID="cfg-medal-snd"
          />
        </Labelled>
      </Card>
    </>
  );
}
