import { expect, test, vi } from "vitest";
import { fileIn, keepPicture, showPicture } from "./media/pictures.ts";
import type { Call } from "./operation.ts";
import { accountBy, once, signedIn, takeOne } from "./people/accounts.ts";
import { awaitApproval } from "./people/approvals.ts";
import { createStandIn } from "./standIn.ts";
import { createWorld } from "./world.ts";

/**
 * Ten bytes, just the start of a JPEG file: enough for code that looks at how a picture begins,
 * but nothing that could be decoded.
 */
const JPEG = Buffer.from("ffd8ffe000104a464946", "hex");

/**
 * Without a `world` in `fields`, each call gets a new one and sees nothing of the calls before it.
 * `fields` goes in last and replaces whole values: `headers` given there drop the ticket too.
 */
const callBy = (handle: string, fields: Partial<Call> = {}): Call => ({
  world: createWorld(),
  body: {},
  bytes: Buffer.alloc(0),
  query: new URLSearchParams(),
  headers: { "x-qv-ticket": `ticket-${handle}` },
  rest: "",
  ...fields,
});

test("what comes again with its client id happens once, unless it was refused", () => {
  // The first call is refused and the second succeeds, so the same client id has to reach `tell`
  // twice before there is anything to remember.
  const tell = vi.fn().mockReturnValueOnce({ error: "busy" }).mockReturnValueOnce({ id: 1 });
  const operation = signedIn(once(tell));
  const world = createWorld();
  const send = (handle: string, client_id: string) =>
    operation(callBy(handle, { world, body: { client_id } }));
  expect(send("nok", "a")).toEqual({ error: "busy" });
  expect(send("nok", "a")).toEqual({ id: 1 });
  // From here a call that gets through gives 2, so an answer of 1 can only be the remembered one.
  tell.mockReturnValue({ id: 2 });
  // Nok's "a" is remembered, her "b" is new, and Anton's "a" is new as well: an id counts for one
  // person only.
  expect([send("nok", "a"), send("nok", "b"), send("anton", "a")]).toEqual([{ id: 1 }, { id: 2 }, { id: 2 }]);
});

test("what is used up today is there again tomorrow", async () => {
  const standIn = createStandIn();
  const nok = accountBy(standIn.world, "handle", "nok");
  if (!nok) throw new Error("Nok is gone");
  const take = () => takeOne(standIn.world, nok, "posts", 2);
  expect([take(), take(), take()]).toEqual([true, true, false]);
  // This moves the clock of the same world. A new scene would replace the world, and `nok` would
  // then belong to the old one.
  await standIn.as("nok").post("/dev/clock", { hours: 24 });
  expect(take()).toBe(true);
});

test("each third answer is lost, whatever was asked, and the work is done all the same", async () => {
  const { faults, requests, as } = createStandIn();
  const nok = as("nok");
  // The third, sixth and later requests under the folder meet this fault; the second one to meet
  // it also removes it.
  faults.set("/svc/", { drop: "reply", each: 3, times: 2 });
  // A fault under the exact path goes before one of a folder, so this request does not count
  // towards the three.
  faults.set("/svc/inq-unread", { text: '"own"' });
  // A lost answer arrives as undefined. The two favorites count 1 and 2, mk-right is the third and
  // is lost, then the count starts anew and the third profile is lost.
  const came = [];
  for (const path of ["favorites", "favorites", "inq-unread", "mk-right", "profile", "profile", "profile"])
    came.push((await nok.post(`/svc/${path}`)) !== undefined);
  expect(came).toEqual([true, true, true, false, true, true, false]);
  // Requests are recorded before their fault is looked up, so the lost ones are here too.
  expect(requests).toHaveLength(7);
  expect(faults.has("/svc/")).toBe(false);
});

test("a moderator decides once", async () => {
  const { world, as } = createStandIn();
  const decide = vi.fn();
  awaitApproval(world, "A pier", decide);
  expect(await as("nok").get("/dev/approvals")).toMatchObject([{ what: "A pier" }]);
  // One after the other, so that the refusal is surely the first; the approval after it must not
  // reach `decide`.
  for (const approve of [false, true]) await as("nok").post("/dev/approvals", { approve, note: "Blurred" });
  expect(decide.mock.calls).toEqual([[false, "Blurred"]]);
});

test("pictures come as they are or in a form, and are shown under their id", async () => {
  const world = createWorld();
  const nok = accountBy(world, "handle", "nok");
  if (!nok) throw new Error("Nok is gone");
  const form = new FormData();
  form.append("file", new Blob([JPEG]), "pier.jpg");
  // A `Response` writes the form out and picks its boundary. Header and bytes must come from the
  // same one, or the parts could not be found.
  const sent = new Response(form);
  const headers = { "content-type": sent.headers.get("content-type") ?? "" };
  const bytes = await fileIn(
    callBy("nok", { headers, bytes: Buffer.from(await sent.arrayBuffer()) }),
    "file",
  );
  expect(bytes).toEqual(JPEG);
  const kept = keepPicture(callBy("nok", { world, bytes: JPEG, query: new URLSearchParams("w=4&h=3") }), nok);
  if ("error" in kept) throw new Error(kept.error);
  expect(kept).toMatchObject({ by: "u-nok", w: 4, h: 3 });
  // Anton, not the sender, asks in the same world: the id is enough to see a picture.
  expect(showPicture(callBy("anton", { world, rest: kept.id }))).toMatchObject({
    status: 200,
    content: JPEG,
  });
  expect(showPicture(callBy("anton", { world, rest: "face-anton" }))).toMatchObject({ type: "image/png" });
  expect(showPicture(callBy("anton", { world, rest: "../secret" })).status).toBe(404);
  expect(keepPicture(callBy("nok", { bytes: Buffer.from("GIF89a") }), nok)).toEqual({ error: "bad_photo" });
});
