/*
 * Checks that a speech address encodes the ampersand, spaces and Cyrillic, and leaves out options
 * not given.
 */
import { expect, test } from "vitest";
import { sayUrl } from "./api";

test("a text reaches the voice whole, whatever it holds", () => {
  const say = sayUrl({ text: "Да & нет", lang: "ru", engine: "google", u: "d" });
  expect(say.slice(say.indexOf("/say"))).toBe(
    "/say?text=%D0%94%D0%B0+%26+%D0%BD%D0%B5%D1%82&lang=ru&engine=google&u=d&fmt=mp3",
  );
});
