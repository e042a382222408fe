/*
 * Plays the app's update through from the question for a newer build to the opened installer,
 * against a fake server and a fake phone. A test sets what the server answers next, calls check,
 * later or open, and compares what is offered, what was requested and which phases the download
 * went through. All of that is set up afresh before each test, and the update module is loaded
 * anew, so a version put off in one test is not put off in the next. Where the course of a
 * download matters, the test itself reports its progress and ends it.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Answer, type Asked, fakeServer } from "../../core/testing/fakeServer";
import type { DownloadProgress } from "../../platform/files.types";
import { emptyPhone } from "../../platform/testing/emptyPhone";

emptyPhone(Date.UTC(2026, 2, 7, 9));

const MB = 1024 * 1024;
/**
 * The tests count build 1 as nothing new and build 2 as an update.
 */
const build = (code: number): Answer => ({
  json: { code, url: "http://trovik.test/app/new.apk", version: `0.${code}` },
});
let update: typeof import("./selfUpdate");
let phoneLog: typeof import("../../platform/browser/phone").phoneLog;
let newest: Answer;
let asked: Asked[];
/** What the app shows of the download, one after another. */
let shown: string[];

beforeEach(async () => {
  vi.resetModules();
  newest = build(2);
  // The answer is looked up at each request, so a test can change newest between two checks. Any
  // other path gets the package.
  asked = fakeServer(({ path }) => (path.startsWith("/app/latest") ? newest : { text: "package" }));
  update = await import("./selfUpdate");
  ({ phoneLog } = await import("../../platform/browser/phone"));
  shown = [];
  // The listener reads the variable each time it is told something, so a test may put an empty
  // list in its place to forget the earlier phases.
  update.dlState.onChange(({ phase, pct, mb }) => shown.push(`${phase} ${pct}% ${mb}`));
});

const code = async (...how: Parameters<typeof update.check>) => (await update.check(...how))?.code ?? null;

test("looks every quarter of an hour, on each return to the app, and when asked", async () => {
  newest = build(1);
  // The second check falls within the quarter of an hour and sends nothing, hence one request for
  // two calls. The count is read last, after both have ended.
  expect([await code(), await code(), asked.length]).toEqual([null, null, 1]);
  newest = build(2);
  expect([await code({ skipInterval: true }), update.updateInfo.read()?.code]).toEqual([2, 2]);
  vi.setSystemTime(Date.now() + 15 * 60_000);
  // The third request: one from the first check, one that skipped the interval, and this one, due
  // again after fifteen minutes.
  expect([await code(), asked.length]).toEqual([2, 3]);
  expect(asked.at(-1)?.headers).toEqual({});
});

test("a version that was put off comes back only when asked for; a newer one by itself", async () => {
  await update.check();
  await update.later();
  // Skipping the interval does ask the server again, but build 2 stays put off; only force brings
  // it back.
  expect([update.updateInfo.read(), await code({ skipInterval: true })]).toEqual([null, null]);
  expect(await code({ force: true })).toBe(2);
  await update.later();
  newest = build(3);
  expect(await code({ skipInterval: true })).toBe(3);
});

// The last column tells whether the check counts as failed. An answer that can be read but has no
// address offers nothing, yet is no failure.
test.each<[string, Answer, boolean]>([
  ["no network", "down", true],
  ["a server error", { status: 503, json: {} }, true],
  ["a page in place of an answer", { text: "<html>" }, true],
  ["an answer without an address", { json: { code: 9 } }, false],
])("%s", async (_, answer, isFailure) => {
  newest = answer;
  expect([await code(), update.lastCheckFailed()]).toEqual([null, isFailure]);
  newest = build(1);
  await update.check({ force: true });
  expect(update.lastCheckFailed()).toBe(false);
});

/** Lets the test say how far the download is, and when it ends. */
async function slowDownload() {
  const { files } = await import("../../platform/files");
  // Until a download begins, these do nothing. Each new one puts its own functions in their place,
  // so they must be called through this object and not copied out of it beforehand.
  const its = { tell: (_: DownloadProgress) => {}, end: () => {}, fail: (_: Error) => {}, count: 0 };
  vi.spyOn(files, "download").mockImplementation((_url, _path, { onProgress } = {}) => {
    its.count++;
    its.tell = onProgress ?? its.tell;
    return new Promise((resolve, reject) => Object.assign(its, { end: resolve, fail: reject }));
  });
  return its;
}
const installed = () => phoneLog("installing").length;

test("tells of each percent once, opens one installer, and goes on when the app comes back", async () => {
  const download = await slowDownload();
  await update.check();
  shown = [];
  const opened = update.open();
  // A second touch while the first download runs must start neither another download nor another
  // installer.
  void update.open();
  // Of 10 MB these are 1, 5, 5.01 and 10 percent. The third rounds to 5 again and is not told.
  // Nothing is awaited since open, so open has to reach the download before its first pause, or
  // these reports would be lost.
  for (const writtenBytes of [0.1, 0.5, 0.501, 1]) {
    download.tell({ writtenBytes: writtenBytes * MB, expectedBytes: 10 * MB });
  }
  await update.check({ skipInterval: true });
  // Without a known size the percentage is -1, and tenths of a megabyte decide what is new: 1.11
  // and 1.12 both show as 1.1 and are told once.
  for (const writtenBytes of [1.11, 1.12, 1.2])
    download.tell({ writtenBytes: writtenBytes * MB, expectedBytes: null });
  download.end();
  await opened;
  expect(shown).toEqual([
    "downloading 0% 0",
    "downloading 1% 0.1",
    "downloading 5% 0.5",
    "downloading 10% 1",
    "downloading -1% 1.1",
    "downloading -1% 1.2",
    "installing 100% 0",
    "idle 0% 0",
  ]);
  expect([download.count, installed(), update.updateInfo.read()?.code]).toEqual([1, 1, 2]);
});

test("the installer waits for the end of the trip, and until the app is in front", async () => {
  const { startDrive, stopDrive } = await import("../root/drive");
  const { permissions } = await import("../../platform/browser/permissions");
  const { appStateControls } = await import("../../platform/appState.web");
  const download = await slowDownload();
  permissions.set("location", "granted");
  await update.check();
  // Not awaited, because it cannot end before the trip is over and the app is in front.
  void update.open();
  await startDrive("center_btn");
  download.end();
  await vi.advanceTimersByTimeAsync(5000);
  expect(installed()).toBe(0);
  // The app goes to the background before the trip ends, so that the end of the trip alone is seen
  // not to be enough.
  appStateControls.background();
  await stopDrive("center_btn");
  await vi.advanceTimersByTimeAsync(5000);
  expect(installed()).toBe(0);
  appStateControls.foreground();
  await vi.advanceTimersByTimeAsync(0);
  expect(installed()).toBe(1);
});

test("what fails can be tried again; a refused installer leads to the permission", async () => {
  const { installerControls } = await import("../../platform/installer.web");
  const download = await slowDownload();
  await update.check();
  shown = [];
  const opened = update.open();
  download.fail(new Error("404"));
  // The failed download does not make open reject; it shows only as the phase "failed".
  await opened;
  installerControls.refused = true;
  const again = update.open();
  // Ends the second download, whose functions replaced those of the failed one.
  download.end();
  await again;
  expect(shown.map((text) => text.split(" ")[0])).toEqual([
    "downloading",
    "failed",
    "downloading",
    "installing",
    "failed",
  ]);
  expect(phoneLog("opened").at(-1)).toMatchObject({ url: "permission to install" });
});
