// Which voice of the phone's speech engine speaks: one of the content language and of the gender
// that the user prefers, where the phone has such a one.
import { lang } from "../../core/language";
import { speech } from "../../platform/speech";
import type { PhoneVoice } from "../../platform/speech.types";
import { getVoice, type VoicePref } from "./voicePref";

/** An engine that is still starting up answers late, a broken one never. */
const LIST_WAIT_MS = 4000;

/** Finds one of the words, alone and in any case. */
const anyOf = (...words: readonly string[]): RegExp =>
  new RegExp(`(?<![a-zа-яё])(${words.join(" ").replaceAll(" ", "|")})(?![a-zа-яё])`, "i");

// Android calls its voices by codes, such as "ru-ru-x-rud-local"; other engines by first names.
const FEMALE = anyOf(
  "female women жен[а-яё]*",
  "x-dfc x-ruc x-rue x-iob x-iog x-sfg x-tpc x-tpf x-fis x-gba x-gbc x-gbg x-mol",
  "alena alice alyona anna ava catherine elena emma fiona hazel irina joanna kanya karen katya linda",
  "michelle milena moira oksana premwadee samantha serena sonia susan svetlana tatyana tessa victoria zira",
  "алена алёна алиса анна елена ирина катя милена оксана светлана татьяна",
);
const MALE = anyOf(
  "male муж[а-яё]*",
  "x-rud x-ruf x-iol x-iom x-tpd x-gbb x-gbd x-rjs",
  "aaron alex arthur daniel david dmitry fred george guy james mark matthew maxim niwat oliver pattara",
  "pavel ryan thomas tom yuri yury",
  "артем артём дмитрий максим михаил николай павел юрий",
);

const fits = ({ name, identifier }: PhoneVoice, gender: VoicePref["g"]): boolean => {
  const both = `${name} ${identifier}`;
  const isFemale = FEMALE.test(both);
  return gender === "f" ? isFemale : MALE.test(both) || !isFemale;
};

/** The best of the phone's voices; null when none speaks the language. */
export function bestVoice(
  voices: readonly PhoneVoice[],
  language: string,
  gender: VoicePref["g"],
): string | null {
  const speaking = voices.filter((voice) => voice.language.toLowerCase().startsWith(language));
  const fitting = speaking.filter((voice) => fits(voice, gender));
  const pool = fitting.length ? fitting : speaking;
  return (pool.find(({ quality }) => quality === "Enhanced") ?? pool[0])?.identifier ?? null;
}

/** What was chosen, and for which language and gender. */
let choice: { key: string; voice: string | null } | null = null;

/** The next sentence chooses anew. */
export function forgetPhoneVoice(): void {
  choice = null;
}

/** Null when the phone cannot speak the language, or does not say in time. */
export async function chosenPhoneVoice(gender: VoicePref["g"], language = lang()): Promise<string | null> {
  const key = `${language} ${gender}`;
  if (choice?.key === key) return choice.voice;
  const choose = (voice: string | null) => {
    choice = { key, voice };
    return voice;
  };
  return new Promise((resolve) => {
    // Only one sentence waits. When the answer comes after all, it holds for the next one.
    const timer = setTimeout(() => resolve(choose(null)), LIST_WAIT_MS);
    const end = (voice: string | null) => {
      clearTimeout(timer);
      resolve(voice);
    };
    speech.voices().then(
      // An engine that could not start lists none.
      (voices) => end(voices.length > 0 ? choose(bestVoice(voices, language, gender)) : null),
      // The phone starts an engine that died anew: the next sentence asks again.
      () => end(null),
    );
  });
}

/** Asked early, it wakes the speech engine, which needs a second for that, before the first sentence. */
export const hasPhoneVoice = async (): Promise<boolean> =>
  (await chosenPhoneVoice((await getVoice()).g)) !== null;

/** Whether the user chose the phone's own speech engine. */
export const usesPhoneVoice = async (): Promise<boolean> => (await getVoice()).e === "phone";
