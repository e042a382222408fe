/*
 * Switches the language of the app and shows at once what that does to texts, numbers and speech.
 * One sample prompt goes three ways: as the screens write it, as the voice rewrites it, and aloud
 * through the voice queue.
 */
import { chosenLang, EXTRA_LABEL, lang, setLang, type UiLang } from "../../../core/language";
import { useSource } from "../../../core/screens/useSource";
import { sayApp } from "../../../drive/voice/voiceQueue";
import { inSpeech, speak, t } from "../../../i18n/engine";
import { fmtDur, fmtKm } from "../../../i18n/numberTexts";
import { Btn, Chip, Txt } from "../../../ui/kit";
import type { Palette } from "../../../ui/theme";
import { Fact, Section, Wrap } from "./parts";

/**
 * The order here is the order of the chips, with the extra languages last.
 */
const NAMES: Readonly<Record<UiLang, string>> = { ru: "Русский", en: "English", th: "ไทย", ...EXTRA_LABEL };
const CODES = Object.keys(NAMES) as UiLang[];

/**
 * A function, because its text depends on the language at the time of the call: inSpeech and
 * sayApp get the function and not a finished text.
 */
const prompt = (): string =>
  [t("man_dist_m", { n: 400 }), t("man_turn_left"), t("man_onto_name", { name: "Sukhumvit" })].join(", ");

export function Languages({ c }: { c: Palette }) {
  // Watching the choice draws the whole section again after a switch. The language of content and
  // voice is read apart from it, as lang() may differ from the chosen one.
  const chosen = useSource(chosenLang);
  return (
    <Section title="Languages" c={c}>
      <Wrap>
        {CODES.map((code) => (
          <Chip key={code} label={NAMES[code]} on={code === chosen} onPress={() => setLang(code)} c={c} />
        ))}
      </Wrap>
      <Txt c={c} testID="interface-text">
        {[t("settings_title"), fmtKm(12.5), fmtDur(95), prompt()].join(" · ")}
      </Txt>
      <Fact id="content-language" k="Content and voice" v={NAMES[lang()]} c={c} />
      <Txt c={c} dim testID="spoken-text">
        {speak(inSpeech(prompt))}
      </Txt>
      <Wrap>
        <Btn title="Say it" icon="volume" onPress={() => sayApp(prompt)} c={c} />
      </Wrap>
    </Section>
  );
}
