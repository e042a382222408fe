// The phone's own file, on a stand-in that keeps tags and windows as the library does.
import { expect, test, vi } from "vitest";
import { appStateControls } from "./appState.web";

const phone = vi.hoisted(() => {
  const tags = new Set<string>();
  return {
    window: null as { isLit: boolean } | null,
    async activate(tag: string) {
      if (!phone.window) throw new Error("No activity");
      if (!tags.size) phone.window.isLit = true;
      tags.add(tag);
    },
    async deactivate(tag: string) {
      if (!phone.window) throw new Error("No activity");
      if (tags.delete(tag) && !tags.size) phone.window.isLit = false;
    },
  };
});
vi.mock("expo-keep-awake", () => ({
  activateKeepAwakeAsync: phone.activate,
  deactivateKeepAwake: phone.deactivate,
}));

const { keepAwake } = await import("./keepAwake.ts");

test("the screen also stays lit in a window that takes another's place", async () => {
  const isLit = async () => {
    await new Promise((resolve) => setImmediate(resolve));
    return phone.window?.isLit;
  };
  const openWindow = () => {
    phone.window = { isLit: false };
    appStateControls.background();
    appStateControls.foreground();
    return isLit();
  };

  phone.window = { isLit: false };
  const endFirst = keepAwake();
  expect(await isLit()).toBe(true);

  // Swiped away while a trip runs.
  phone.window = null;
  endFirst();
  const endSecond = keepAwake();
  expect(await openWindow()).toBe(true);

  // Built anew for another size of texts: the new screens come first.
  const endThird = keepAwake();
  endSecond();
  expect(await openWindow()).toBe(true);
  endThird();
  expect(await isLit()).toBe(false);
});
