/*
 * Loads the program's entry module with its platform parts mocked. The first test hands an error
 * to the installed handler, finds it waiting in the crash reporter, then runs the clock on for a
 * minute; the second makes the app module throw while it loads.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "./core/testing/fakeServer";

const registerApp = vi.hoisted(() => vi.fn());
vi.mock("./platform/registerApp", () => ({ registerApp }));
// Both need a page.
vi.mock("expo", () => ({}));
vi.mock("./platform/fonts", () => ({}));
// In the bundle a screen's module runs when it is first drawn.
vi.mock("./app/Root", () => ({}));

test("a context without screens reports of itself, and nothing else runs in it", async () => {
  vi.useFakeTimers();
  vi.stubGlobal("__DEV__", false);
  const asked = fakeServer(() => ({ json: { ok: true } }));
  const { uncaughtErrors } = await import("./platform/uncaughtErrors.web");
  // Modules are cached after their first import, so the entry gets this same object and its call
  // reaches the spy.
  const setHandler = vi.spyOn(uncaughtErrors, "setHandler");
  await import("../index");
  const { App } = await import("./app/App");
  expect(registerApp.mock.calls).toEqual([[App]]);
  expect(setHandler).toHaveBeenCalledTimes(1);

  uncaughtErrors.getHandler()?.(new Error("in the background"), true);
  const { waiting } = await import("./core/trouble/crashReporter");
  expect(waiting()).toMatchObject([{ message: "in the background", count: 1 }]);

  await vi.advanceTimersByTimeAsync(60_000);
  expect(asked).toMatchObject([{ path: "/svc/navlog", body: { events: [{ kind: "session_start" }] } }]);
  expect(vi.getTimerCount()).toBe(0);
});

test("a feature that fails while it loads is reported", async () => {
  // With a fresh registry the entry runs again, so the handler found below was set in this run
  // although the import failed.
  vi.resetModules();
  vi.doMock("./app/App", () => {
    throw new Error("while loading");
  });
  await expect(import("../index")).rejects.toThrow();
  const { uncaughtErrors } = await import("./platform/uncaughtErrors.web");
  expect(uncaughtErrors.getHandler()).not.toBeNull();
});
