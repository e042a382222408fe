/*
 * Asks one list of voices for several languages and genders, which shows what weighs more: the
 * language must match, then the gender decides, and quality only chooses among those left.
 */
import { expect, test } from "vitest";
import type { PhoneVoice } from "../../platform/speech.types";
import { bestVoice } from "./phoneVoice";

const voice = (name: string, language: string, quality: PhoneVoice["quality"] = "Default"): PhoneVoice => ({
  identifier: name,
  name,
  language,
  quality,
});

/**
 * The order matters: both Russian voices are Enhanced and ruc comes first, so only the gender can
 * lead to rud. For Spanish, the Default "Female" must win over the Enhanced "Unnamed".
 */
const PHONE = [
  voice("en-us-x-sfg-local", "en-US", "Enhanced"),
  voice("ru-ru-x-ruc-local", "ru-RU", "Enhanced"),
  voice("ru-ru-x-rud-local", "ru-RU", "Enhanced"),
  voice("Milena", "ru-RU"),
  voice("Kanya", "th-TH"),
  voice("Kanya (Premium)", "th-TH", "Enhanced"),
  voice("Male", "es-ES"),
  voice("Female", "es-ES"),
  voice("Unnamed", "es-ES", "Enhanced"),
];

test.each([
  ["ru", "m", "ru-ru-x-rud-local"],
  ["ru", "f", "ru-ru-x-ruc-local"],
  // There is no man among them: the better voice counts.
  ["th", "m", "Kanya (Premium)"],
  ["en", "f", "en-us-x-sfg-local"],
  // A voice that does not tell may be a man's.
  ["es", "m", "Unnamed"],
  ["es", "f", "Female"],
  ["hy", "m", null],
] as const)("%s, %s: %s", (language, gender, expected) => {
  expect(bestVoice(PHONE, language, gender)).toBe(expected);
});
