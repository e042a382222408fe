import { beforeEach, expect, test, vi } from "vitest";
import { mark } from "../core/featureMarks";
import { createScreenStack, type ScreenStack } from "./screenStack";
import type { ScreenId } from "./screens";

vi.mock("../core/featureMarks", () => ({ mark: vi.fn() }));

let screens: ScreenStack;
const shown = () => {
  const { stack, drawerOpen } = screens.read();
  return [...stack, ...(drawerOpen ? ["drawer"] : [])].join(" ");
};
const marks = () =>
  vi
    .mocked(mark)
    .mock.calls.map(([name]) => name)
    .filter(Boolean);

beforeEach(() => {
  vi.mocked(mark).mockClear();
  screens = createScreenStack();
});

test("the drawer comes back after the screen that was opened from it, unless all close at once", () => {
  screens.openDrawer();
  screens.open("dm");
  screens.open("dmthread");
  expect(shown()).toBe("dm dmthread");
  screens.close();
  expect(shown()).toBe("dm");
  screens.close();
  expect(shown()).toBe("drawer");

  screens.open("dm");
  screens.closeAll();
  expect(shown()).toBe("");
  screens.open("place");
  screens.close();
  expect(shown()).toBe("");
});

test("a screen opened again comes to the front as a second copy; the one in front only closes the drawer", () => {
  screens.open("socialperson");
  screens.open("socialfollows");
  screens.open("socialperson");
  screens.openDrawer();
  screens.open("socialperson");
  expect(shown()).toBe("socialperson socialfollows socialperson");
  screens.close();
  expect(shown()).toBe("socialperson socialfollows");
});

test("each opening is counted under its own name", () => {
  for (const id of ["config", "settings", "place", "place", "plase"] as ScreenId[]) screens.open(id);
  screens.openDrawer();
  screens.openDrawer();
  expect(marks()).toEqual(["settings_open", "listen_open", "place_open", "drawer_open", "drawer_open"]);
});
