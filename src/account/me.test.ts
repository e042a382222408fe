/*
 * Checks when the app asks the server again who its user is: after a start without a network, and
 * after refusals of other requests. The first test drives `follow` and `refreshMe` through
 * switches of the network, the second sends unrelated requests and counts those to
 * `/svc/identify`. Fake time has to be moved on before each count, as the repeated question is not
 * awaited by the caller.
 */
import { expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../core/testing/fakeServer";
import { networkControls } from "../platform/network.web";
import { emptyPhone } from "../platform/testing/emptyPhone";

// `Date.UTC` counts months from 0, so this is 7 March 2026.
emptyPhone(Date.UTC(2026, 2, 7));

test("who started without a network is asked for once there is one", async () => {
  const netState = await import("../core/asking/netState");
  const me = await import("./me");
  let answer: Answer = "down";
  const asked = fakeServer(() => answer);
  // Has to come before the first question: `waitIfDue` arranges another try only while `follow` is
  // in force.
  const end = me.follow();
  networkControls.offline();
  netState.start();
  expect(await me.refreshMe()).toBeNull();
  answer = { json: { profile: { name: "Nok" } } };
  for (let times = 0; times < 2; times++) {
    networkControls.online("wifi");
    await vi.advanceTimersByTimeAsync(100);
    networkControls.offline();
  }
  // The network came back twice, yet there are two requests in all: once the profile had come,
  // nothing was due any more.
  expect([me.read()?.name, asked.length]).toEqual(["Nok", 2]);
  end();
});

test("a refusal anywhere tells that the sign-in has run out, and is asked about once", async () => {
  // The modules are loaded afresh and together, so that `ask`, `mustSignInAgain` and the storage
  // share one new state.
  vi.resetModules();
  const [{ mustSignInAgain }, { ask }, { AnyRecord }, storage] = await Promise.all([
    import("../core/who/expired"),
    import("../core/asking/server"),
    import("../core/checked"),
    import("../core/kept/storage"),
  ]);
  const asked = fakeServer(() => ({ json: { error: "login_required" } }));
  const refusedOften = async () => {
    for (let times = 0; times < 3; times++) await ask(AnyRecord, { path: "/svc/inq-send", fields: {} });
    await vi.advanceTimersByTimeAsync(100);
    return [mustSignInAgain.read(), asked.filter(({ path }) => path === "/svc/identify").length];
  };
  // A guest has no sign-in that could run out, so three refusals change nothing. With a ticket the
  // same three raise the flag and lead to a single question.
  expect(await refusedOften()).toEqual([false, 0]);
  await storage.set("qv_ticket", "forgotten");
  expect(await refusedOften()).toEqual([true, 1]);
});
