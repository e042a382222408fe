// The phone's own file, on a stand-in that keeps tags and windows as the library does.
import { AppState } from "react-native";
import { expect, test, vi } from "vitest";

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
  const returned: ((state: "active") => void)[] = [];
  vi.spyOn(AppState, "addEventListener").mockImplementation((_, listener) => {
    returned.push(listener);
    return { remove: () => returned.splice(returned.indexOf(listener), 1) };
  });
  const isLit = async () => {
    await new Promise((resolve) => setImmediate(resolve));
    return phone.window?.isLit;
  };
  const openWindow = () => {
    phone.window = { isLit: false };
    for (const tell of returned) tell("active");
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
