/*
 * Fetches speech clips from a fake server into the phone's file cache and checks what is kept,
 * counted and deleted. Each test loads the modules anew, so downloads under way and usage counts
 * do not carry over.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";

async function context() {
  vi.resetModules();
  return {
    ...(await import("./clipCache")),
    files: (await import("../../platform/files")).files,
    netusage: await import("../../core/asking/netusage"),
  };
}
const url = (n: number): string => `http://trovik.test/say?text=${n}`;

emptyPhone();

test("a clip comes from the server once, and only as a whole", async () => {
  let bytes = 199;
  const asked = fakeServer(() => ({ text: "x".repeat(bytes) }));
  const { fetchClip, keyOf, files, netusage } = await context();
  // The key names the files, so with another hash the clips already kept would no longer be found.
  expect(keyOf("abc")).toBe("3772q3");
  expect(await fetchClip(url(1))).toBeNull();
  bytes = 200;
  const file = await fetchClip(url(1));
  expect(file).toBe(`${files.cacheDir}trovik-tts/${keyOf(url(1))}.mp3`);
  // Just large enough to be played once, but not to be kept.
  bytes = 201;
  // The second call finds the first one's download under way and joins it: one request, the third
  // in all.
  await Promise.all([fetchClip(url(1)), fetchClip(url(1))]);
  expect(asked).toHaveLength(3);
  expect(await fetchClip(url(1))).toBe(file);
  expect(asked).toHaveLength(3);
  // 200 + 201 bytes: the clip of 199 was refused and is not counted.
  expect(netusage.read().voice).toBe(401);
});

test("the oldest clips make room", async () => {
  fakeServer(() => ({ text: "x".repeat(300) }));
  const { fetchClip, keyOf, files } = await context();
  // Two more than the cache holds, a second apart so that their ages differ.
  for (let n = 0; n < 252; n++) {
    await fetchClip(url(n));
    vi.advanceTimersByTime(1000);
  }
  const kept = files.list(`${files.cacheDir}trovik-tts/`).map(({ name }) => name);
  expect(kept).toHaveLength(250);
  expect([0, 1, 2].map((n) => kept.includes(`${keyOf(url(n))}.mp3`))).toEqual([false, false, true]);
  // The clock was a day ahead until now.
  vi.setSystemTime(Date.now() - 86_400_000);
  // The new clip now looks older than all the others, yet making room must not delete it.
  expect(files.info((await fetchClip(url(300))) ?? "")).not.toBeNull();
});
