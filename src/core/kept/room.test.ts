/*
 * Simulates a phone whose key-value store refuses text while a cached file or a log entry lies on
 * it, so that `hasRoom` succeeds only with its second trial.
 */
import { expect, test, vi } from "vitest";
import { files } from "../../platform/files.web";
import { keyValue } from "../../platform/keyValue.web";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { append } from "../navlog/dayFiles";
import { NAVLOG_DIR } from "../navlog/queue";
import { createFileCache } from "./fileCache";
import { hasRoom } from "./room";

emptyPhone();

test("a full phone makes room of what can come again, and of its log", async () => {
  const clip = `${files.cacheDir}clips/a`;
  // Creating the cache is enough: it registers its `clear`, through which `emptyCaches` reaches
  // the clip.
  createFileCache({ folder: "clips", most: 9, minBytes: 0, limitMs: 1, tag: "clips" });
  const { setItem } = keyValue;
  const isFull = () => files.info(clip) !== null || files.list(NAVLOG_DIR).length > 0;
  vi.spyOn(keyValue, "setItem").mockImplementation(async (key, text) => {
    if (isFull()) throw new Error("No space left");
    await setItem(key, text);
  });
  files.writeText(clip, "sound");
  append("{}\n");
  expect([isFull(), await hasRoom(), isFull()]).toEqual([true, true, false]);
});
