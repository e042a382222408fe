/*
 * Checks that appending to a long log stores few characters, and that the text stays whole through
 * a rename and a later overwrite.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "./browser/webStorage";
import { files } from "./files";
import { emptyPhone } from "./testing/emptyPhone";

emptyPhone();

test("a log grows line by line without being written anew for each", () => {
  const path = `${files.documentDir}log`;
  const lines = Array.from({ length: 200 }, (_, n) => `${`${n}`.padEnd(999, ".")}\n`);
  const written = vi.spyOn(webStorage(), "setItem");
  for (const line of lines) files.appendText(path, line);
  const writtenChars = written.mock.calls.reduce((sum, [, text]) => sum + text.length, 0);
  // The log ends at 200 lines of 1000 characters. Storing it whole for each line would take 1000 ×
  // (1 + … + 200) = 20,100,000 characters, far above this bound of 4,000,000.
  expect(writtenChars).toBeLessThan(20 * 200_000);

  files.rename(path, `${path}.old`);
  expect([files.info(path), files.list(files.documentDir).map(({ name }) => name)]).toEqual([
    null,
    ["log.old"],
  ]);
  expect(files.readText(`${path}.old`)).toBe(lines.join(""));
  // Overwriting must also drop what was appended before, or old lines would follow "short".
  files.writeText(`${path}.old`, "short");
  files.appendText(`${path}.old`, "er");
  expect(files.readText(`${path}.old`)).toBe("shorter");
});
