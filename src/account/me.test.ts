import { expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../core/testing/fakeServer";
import { networkControls } from "../platform/network.web";
import { emptyPhone } from "../platform/testing/emptyPhone";

emptyPhone();

test("who started without a network is asked for once there is one", async () => {
  const netState = await import("../core/netState");
  const me = await import("./me");
  let answer: Answer = "down";
  const asked = fakeServer(() => answer);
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
  expect([me.read()?.name, asked.length]).toEqual(["Nok", 2]);
  end();
});
