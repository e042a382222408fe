/*
 * Checks that stored records keep overlapping changes, outlive a failing store and tell a damaged
 * text from one that cannot be read. Each context() call loads the modules anew, so it starts with
 * empty memory over the same browser storage, like a restart or a second script context. The tests
 * make reads or writes fail through its broken flags and compare what a record gives with the raw
 * text from inStore().
 */
import * as v from "valibot";
import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { entriesOf } from "../checked";

async function context() {
  // Both imports must follow the reset: broken then belongs to the same module instance that the
  // new records use.
  vi.resetModules();
  const { stored, storedWord } = await import("./stored");
  const { keyValueControls } = await import("../../platform/keyValue.web");
  return {
    list: stored("qv_sug_hidden", entriesOf(v.string()), []),
    mode: storedWord("qv_mode", ["companion"], "guide"),
    broken: keyValueControls.broken,
  };
}
const inStore = () => JSON.parse(webStorage().getItem("kv:qv_sug_hidden") ?? "null");

emptyPhone();

test("overlapping changes of a record all count", async () => {
  const { list } = await context();
  await Promise.all(["a", "b", "c"].map((id) => list.change((all) => [...all, id])));
  expect([list.peek(), inStore()]).toEqual([
    ["a", "b", "c"],
    ["a", "b", "c"],
  ]);
});

test.each(["read", "write"] as const)(
  "a change joins the stored list when %s failed at first",
  async (half) => {
    await (await context()).list.write(["old"]);
    const { list, broken } = await context();
    broken[half] = true;
    await list.change((all) => [...all, "new"]);
    expect(list.peek()).toContain("new");
    expect(inStore()).toEqual(["old"]);
    broken[half] = false;
    // Time for the change to reach the store by itself. It has to join the stored "old", which
    // this context could not know while reading failed.
    await vi.advanceTimersByTimeAsync(1000);
    expect([await list.read(), inStore()]).toEqual([
      ["old", "new"],
      ["old", "new"],
    ]);
  },
);

test("what is stored but damaged counts as empty; what cannot be read is no answer", async () => {
  webStorage().setItem("kv:qv_sug_hidden", "[oops");
  const { list, broken } = await context();
  broken.read = true;
  expect(await list.lookUp()).toBeUndefined();
  broken.read = false;
  expect(await list.lookUp()).toEqual([]);
});

test("a choice that the other context may change stays as it was last known while the store fails", async () => {
  const { mode, broken } = await context();
  await mode.write("companion");
  broken.read = true;
  // The fallback "guide" here would undo a choice because of a passing failure.
  expect(await mode.read()).toBe("companion");
});

test("a screen that fails to show a record does not keep it from being stored, nor silence other screens", async () => {
  const { list } = await context();
  const told = vi.fn();
  list.source.onChange(() => {
    throw new Error("oops");
  });
  list.source.onChange(told);
  await list.write(["a"]);
  expect(inStore()).toEqual(["a"]);
  expect(told).toHaveBeenCalledExactlyOnceWith(["a"]);
});
