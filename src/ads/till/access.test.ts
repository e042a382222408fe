/*
 * Tries out how the cashier's rights are kept: for how long, what replaces them and what leaves
 * them alone. In each test a server is faked, then `run` loads the module afresh, so that no
 * answer is left over from the test before. Time moves only when a test moves it.
 */
import { expect, test, vi } from "vitest";
import { KEYS } from "../../core/config";
import { fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";

emptyPhone(Date.UTC(2026, 2, 7, 9));

/** A new run of the program, with somebody signed in. */
async function run() {
  // The reset comes first, so that the storage written to here is the same instance that `access`
  // then reads. Without a ticket there `access` would answer without asking the server.
  vi.resetModules();
  await (await import("../../core/kept/storage")).set(KEYS.ticket, "of-anton");
  return import("./access");
}
/**
 * The id is a number here, while the first test expects "1": the reply is checked and turned into
 * text on its way.
 */
const cashier = { json: { ok: true, cashier: true, role: "cashier", outlets: [{ id: 1, name: "Pier" }] } };

test("who asks within a minute shares one answer, and a clock set back asks again", async () => {
  const asked = fakeServer(() => cashier);
  const { access, refresh } = await run();
  // Even the forced call joins the request under way.
  await Promise.all([refresh(), refresh(true), refresh()]);
  expect(access.read().value).toMatchObject({ cashier: true, outlets: [{ id: "1", name: "Pier" }] });
  // 59 seconds are still within the 60 that an answer counts as fresh.
  await vi.advanceTimersByTimeAsync(59_000);
  await refresh();
  expect(asked).toHaveLength(1);
  // A day back makes the answer seem to come from the future, which does not count as fresh.
  vi.setSystemTime(Date.now() - 86_400_000);
  await refresh();
  expect(asked).toHaveLength(2);
});

test("a dead spot takes nobody's till away, and the server does", async () => {
  fakeServer(() => cashier);
  const { access, refresh } = await run();
  await refresh();
  fakeServer(() => "down");
  await refresh(true);
  expect(access.read().value?.cashier).toBe(true);
  fakeServer(() => ({ json: { ok: true, cashier: false } }));
  await refresh(true);
  expect(access.read().value?.cashier).toBe(false);
});

test("after an invitation was accepted nothing from before says that this is no cashier", async () => {
  // Answers are held back, so that the test decides when each request ends: the first belongs to
  // `refresh`, the second to `renew`.
  const replies: ((answer: Response) => void)[] = [];
  vi.stubGlobal("fetch", () => new Promise<Response>((resolve) => replies.push(resolve)));
  const { access, refresh, renew } = await run();
  void refresh();
  await vi.advanceTimersByTimeAsync(1);
  const renewed = renew();
  await vi.advanceTimersByTimeAsync(1);
  // This answer was asked for before `renew` forgot everything, so it must not be kept.
  replies[0]?.(Response.json({ ok: true, cashier: false }));
  await vi.advanceTimersByTimeAsync(1);
  expect(access.read().value).toBeNull();
  replies[1]?.(Response.json(cashier.json));
  await renewed;
  expect(access.read().value?.cashier).toBe(true);
});

test("a cashier who was moved while the till stood open finds the new outlet after the first refusal", async () => {
  // The fake server reads this anew at each request, so changing it moves the cashier.
  let name = "Pier";
  fakeServer(() => ({ json: { ok: true, cashier: true, outlets: [{ id: name, name }] } }));
  const { access, heed, refresh } = await run();
  await refresh();
  name = "Hill";
  // A wrong code says nothing about rights, so no request follows and Pier stays.
  heed({ error: "bad_code" });
  await vi.advanceTimersByTimeAsync(10);
  expect(access.read().value?.outlets).toMatchObject([{ id: "Pier" }]);
  heed({ error: "not_your_outlet" });
  await vi.advanceTimersByTimeAsync(10);
  expect(access.read().value?.outlets).toMatchObject([{ id: "Hill" }]);
});
