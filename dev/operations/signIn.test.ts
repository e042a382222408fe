import { expect, test } from "vitest";
import { createStandIn } from "../standIn.ts";

test("a code lets in one phone, which may ask again when it missed the answer", async () => {
  const { as } = createStandIn();
  const somebody = as("nok");
  await somebody.post("/svc/email-code", { email: "new@mail.example" });
  const [{ code }] = (await somebody.get("/dev/mail")) as [{ code: string }];
  const enter = (client_id?: string, typed = code) =>
    somebody.post("/svc/email-verify", { email: "new@mail.example", code: typed, client_id });
  const first = await enter("this phone");
  expect(first).toMatchObject({ ok: true });
  expect(await enter("this phone")).toEqual(first);
  // The code is used by now, so even a wrong one gives "expired" instead of "bad_code".
  for (const other of [enter("another phone"), enter(), enter("this phone", "wrong")])
    expect(await other).toEqual({ error: "expired" });
});
