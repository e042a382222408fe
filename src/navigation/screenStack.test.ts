/*
 * Drives a fresh screen stack through openings and closings and compares what lies on it with
 * short texts. One helper writes the stack and the drawer as a line of ids, another lists the
 * names under which openings were counted. The slots of the handoff module are shared by all tests
 * here, so a filling outlives the stack that used it.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { mark } from "../core/featureMarks";
import * as account from "../core/who/account";
import { personHandoff } from "./handoff";
import { createScreenStack, type ScreenStack } from "./screenStack";
import type { ScreenId } from "./screens";

// Replaces the counter by a spy, so that the tests can read which names it was given.
vi.mock("../core/featureMarks", () => ({ mark: vi.fn() }));

let screens: ScreenStack;
/**
 * Bottom screen first, and "drawer" at the end when it is open; nothing open gives "".
 */
const shown = () => {
  const { stack, drawerOpen } = screens.read();
  return [...stack.map(({ id }) => id), ...(drawerOpen ? ["drawer"] : [])].join(" ");
};
/**
 * Drops the empty names, which stand for ids that have no mark.
 */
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
  // Closing all also forgets that "dm" came from the drawer; otherwise closing "place" below would
  // bring the drawer back.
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
  // The person screen is already in front, so no third copy appears and only the drawer goes.
  screens.open("socialperson");
  expect(shown()).toBe("socialperson socialfollows socialperson");
  screens.close();
  expect(shown()).toBe("socialperson socialfollows");
});

test("each opening is counted under its own name", () => {
  // The second "place" is in front already and is not counted again; "plase" is no known id and
  // leaves no name.
  for (const id of ["config", "settings", "place", "place", "plase"] as ScreenId[]) screens.open(id);
  screens.openDrawer();
  // The drawer, unlike a screen, is counted again even while it is open.
  screens.openDrawer();
  expect(marks()).toEqual(["settings_open", "listen_open", "place_open", "drawer_open", "drawer_open"]);
});

test("each copy keeps what it was opened with, and its sheet whatever closes around it", () => {
  const shownIn = () =>
    screens.read().stack.map(({ copy, opened }) => `${copy}:${personHandoff.valueIn(opened) ?? ""}`);
  const openPerson = (handle: string) => {
    personHandoff.set(handle);
    screens.open("socialperson");
  };
  openPerson("ann");
  screens.open("socialfollows");
  openPerson("bob");
  expect(shownIn()).toEqual(["0:ann", "0:", "1:bob"]);
  // Filled again while in front: copy 1 stays and only its filling changes from "bob" to "cid".
  openPerson("cid");
  expect(shownIn()).toEqual(["0:ann", "0:", "1:cid"]);
  // Copy 0 lies at the bottom, not in front, so nothing closes.
  screens.close({ id: "socialperson", copy: 0 });
  expect(shownIn()).toHaveLength(3);
  screens.closeOthers();
  screens.open("socialfollows");
  // Only copy 1 of the person screen is left, so the new one takes the lowest free number, 0,
  // although it lies above.
  openPerson("dan");
  expect(shownIn()).toEqual(["1:cid", "0:", "0:dan"]);
  screens.closeAll();
  screens.open("socialperson");
  // The slot now reads as empty, yet the copy already on the stack keeps "dan", because it holds
  // the filling itself.
  account.changed();
  screens.open("socialfollows");
  screens.open("socialperson");
  expect(shownIn()).toEqual(["0:dan", "0:", "1:"]);
});
