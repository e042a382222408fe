/*
 * Runs the photo store against faked fetches and looks at three things: the state of each photo,
 * the number of requests and the files left in the cache folder.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";

emptyPhone();

/**
 * Fresh modules begin with an empty map of states, as after a restart, while files already written
 * stay. That is why every function must be taken anew from each start.
 */
async function start() {
  vi.resetModules();
  const { photoOf, ...photos } = await import("./photos");
  return { ...photos, stateOf: (id: string) => photoOf(id).read() };
}

test("a photo is fetched once, also over a restart, and again only after it failed or was the oldest", async () => {
  let text = "";
  const asked = fakeServer(() => ({ text }));
  let { ensure, stateOf, sweep, drop } = await start();
  await ensure("");
  await ensure("a-1");
  expect(stateOf("a-1")).toBe("failed");
  text = "jpeg";
  // The first call sets "busy" before it waits for anything, so the second returns at once and the
  // pair costs one request.
  await Promise.all([ensure("a-1"), ensure("a-1")]);
  await ensure("a-1");
  expect(asked).toHaveLength(2);

  ({ ensure, stateOf, sweep, drop } = await start());
  await ensure("a-1");
  expect(stateOf("a-1")).toEqual({ path: expect.stringContaining("social-photos/a1.jpg") });
  expect(asked).toHaveLength(2);
  drop("a-1");
  await ensure("a-1");
  expect(asked).toHaveLength(3);

  // With a-1 these make 121 photos, one above the 120 kept, so the sweep removes a-1 and spares
  // b0.
  for (let n = 0; n < 120; n++) {
    vi.advanceTimersByTime(1000);
    await ensure(`b${n}`);
  }
  sweep();
  expect([stateOf("a-1"), stateOf("b0")]).toEqual([undefined, { path: expect.any(String) }]);
});

test("nothing of one account is there for the next, however late it comes", async () => {
  let arrive = (_: Response) => {};
  const fetch = vi.fn(() => new Promise<Response>((resolve) => (arrive = resolve)));
  vi.stubGlobal("fetch", fetch);
  const { ensure, forget, stateOf } = await start();
  const { files } = await import("../../platform/files");
  const late = ensure("a");
  await vi.waitFor(() => expect(fetch).toHaveBeenCalled());
  // Forgetting swaps the map of states while the fetch is pending.
  await forget();
  arrive(new Response("jpeg"));
  await late;
  expect(stateOf("a")).toBeUndefined();
  expect(files.list(`${files.cacheDir}social-photos/`)).toEqual([]);
});
