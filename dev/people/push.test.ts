/*
 * Sends numbered messages from the test server to the web client's notifications and checks which
 * numbers arrive. The server lives through the whole test while the client is started twice, so
 * the second start must get its mail without registering again.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { emptyPhone } from "../../src/platform/testing/emptyPhone.ts";
import { createServer } from "../testing/phone.ts";
import { accountBy } from "./accounts.ts";
import { notify } from "./push.ts";

let server: ReturnType<typeof createServer>;
emptyPhone();
beforeEach(() => {
  server = createServer();
});

test("a message reaches the phone on which its person is signed in, also after it was off", async () => {
  const run = async () => {
    // Empties the module cache, so the import below starts with fresh state, as a reopened app
    // does.
    vi.resetModules();
    const { notifications } = await import("../../src/platform/notifications.web.ts");
    const heard: unknown[] = [];
    notifications.onReceived(({ data }) => heard.push(data["n"]));
    return { notifications, heard };
  };
  const tell = async (n: number) => {
    const nok = accountBy(server.world, "handle", "nok");
    if (nok) notify(server.world, nok, { kind: "dm", n });
    await vi.advanceTimersByTimeAsync(100);
  };
  const { notifications, heard } = await run();
  const token = await notifications.pushToken();
  await tell(1);
  // No token belongs to nok yet, so notify puts message 1 in no mailbox; registering later doesn't
  // bring it back.
  expect(heard).toEqual([]);
  await server.as("nok").post("/svc/push-register", { token });
  await tell(2);
  await tell(3);
  expect(heard).toEqual(["2", "3"]);
  const later = await run();
  await tell(4);
  expect(later.heard).toEqual(["4"]);
  await later.notifications.deletePushToken();
  await tell(5);
  expect(later.heard).toEqual(["4"]);
  expect(await later.notifications.pushToken()).not.toBe(token);
});
