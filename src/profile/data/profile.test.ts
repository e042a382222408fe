/*
 * Runs the profile forms against a simulated server, with a new phone and server before each test.
 * The usual path is load, edit, save, and then a look at both the server's fields and the form's
 * values. Another phone is played by writing straight into the server's fields between the edit
 * and the save, and a bad network by setting faults or taking the net down. The order of these
 * steps is what most cases are about.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { profileOf, readableFields } from "../../../dev/people/profiles.ts";
import { publicPage } from "../../../dev/publicPage.ts";
import { createServer, newPhone, START_MS } from "../../../dev/testing/phone.ts";
import { webStorage } from "../../platform/browser/webStorage.ts";
import { emptyPhone } from "../../platform/testing/emptyPhone.ts";

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  webStorage().setItem("kv:qv_ticket", "ticket-nok");
  server = createServer();
});

const NOK = { id: "u-nok" };
/**
 * Hands out the server's own record, not a copy from the form: what a test assigns here is what
 * the next load finds. It is called anew each time because every test has another server.
 */
const stored = () => profileOf(server.world, NOK).fields;
/**
 * Imported within a test, so that the forms are first asked for after the phone and the server
 * were set up.
 */
const cards = () => import("./fieldCards");

test("each field is read by whom its level lets, and by nobody else", async () => {
  const { personal, more } = await cards();
  await Promise.all([personal.load(), more.load()]);
  personal.edit({ hometown: "Trat", levels: [2] });
  more.edit({ contact_line: "nokdrives", levels: [0] });
  await Promise.all([personal.save(), more.save()]);
  const strangers = await new Response(publicPage(server.world, "/nok", "x")?.content as string).text();
  // contact_line was saved with level 0 and must be missing here, while hometown with level 2 is
  // listed. The public page below must show neither.
  expect(Object.keys(readableFields(server.world, NOK, 2)).sort()).toEqual(["city", "hometown", "languages"]);
  expect(strangers).not.toMatch(/Trat|nokdrives|555 0100/);
});

test("a card that holds fields of two levels shows the more open one, and moves neither until it is moved", async () => {
  const { personal } = await cards();
  await personal.load();
  // Languages has level 2 and city 3, so both are listed and the card shows 3. The new hometown
  // takes that 3, while languages keeps its 2 until the card itself is moved.
  expect(personal.read().values.levels).toEqual([2, 3]);
  personal.edit({ hometown: "Trat" });
  await personal.save();
  expect(stored()).toMatchObject({ languages: { vis: 2 }, city: { vis: 3 }, hometown: { vis: 3 } });
  personal.edit({ levels: [0] });
  await personal.save();
  expect(Object.values(stored()).every(({ vis }) => vis === 0)).toBe(true);
});

test("what reached only some fields of a card is not saved yet", async () => {
  const known = { city: "Trat", languages: "th", contacts: "+66 1", contact_phone: "+66 1" };
  for (const [key, value] of Object.entries(known)) stored()[key] = { value, vis: 0 };
  const { personal, more } = await cards();
  await Promise.all([personal.load(), more.load()]);
  personal.edit({ levels: [3] });
  more.edit({ contact_phone: "+66 2" });
  // The fault hits one request only, so the first save gets partly through or stops early, and the
  // second must send everything again. For the phone, the copy under "contacts" goes first; when
  // it fails, contact_phone is not sent in that round.
  for (const form of [personal, more]) {
    server.faults.set("/svc/profile-field", { status: 503, times: 1 });
    expect(await form.save()).toEqual({ error: "http_503" });
    expect(await form.save()).toBeNull();
  }
  expect(stored()).toMatchObject({
    city: { vis: 3 },
    languages: { vis: 3 },
    contacts: { value: "+66 2", vis: 0 },
    contact_phone: { value: "+66 2", vis: 0 },
  });
});

test("what is typed into a field that was emptied while it was public has the level that its card shows", async () => {
  Object.assign(stored(), { contact_phone: { value: "", vis: 3 }, contact_line: { value: "nok", vis: 0 } });
  const { more } = await cards();
  await more.load();
  // Only filled fields count towards the levels of a card, so the 3 left on the empty phone does
  // not show. Nor may it come back on saving: the new number has to take the 0 that its owner saw.
  expect(more.read().values.levels).toEqual([0]);
  more.edit({ contact_phone: "+66 2" });
  await more.save();
  expect(stored()["contact_phone"]).toEqual({ value: "+66 2", vis: 0 });
});

test("two phones add to one list of workplaces, and each keeps what the other did", async () => {
  const { work, entriesOn, asFields } = await cards();
  const rows = (...all: object[]) => ({ value: JSON.stringify(all), vis: 2 });
  const [bus, taxi] = [{ company: "Bus" }, { company: "Taxi" }];
  // Whoever wrote these gave no ids, or one for both.
  stored()["work_history"] = rows({ id: "7", ...bus }, { id: "7", ...taxi });
  await work.load();
  // Of two rows with the id "7" the first keeps it and the second is given its index, "1". The
  // edit below therefore touches Bus and leaves Taxi alone.
  const [first] = entriesOn(work.read().values);
  if (first) work.edit(asFields([{ ...first, role: "Driver" }]));
  work.edit(asFields([{ id: "9", place: "Ferry", role: "", years: "" }]));
  stored()["work_history"] = rows({ id: "7", ...bus }, { id: "8", company: "Pier" });
  await work.save();
  const now = JSON.parse(stored()["work_history"]?.value ?? "") as Record<string, string>[];
  // Taxi was removed by the other phone and not touched here, so it stays away; Pier came from
  // there and is kept. The trailing spaces show that an empty role is saved as an empty text, not
  // left out.
  expect(now.map(({ company, position }) => `${company} ${position}`)).toEqual([
    "Bus Driver",
    "Pier ",
    "Ferry ",
  ]);
});

test("after a save nobody takes an answer that was asked for before it", async () => {
  const { readProfile, written } = await import("./profileForm");
  const { profileField } = await import("../../account/api");
  // Holds back only the first read. The second one, begun after the write, must not settle for the
  // answer that is still under way.
  server.faults.set("/svc/profile", { delayMs: 5000, times: 1 });
  const early = readProfile();
  await written(profileField("city", "Trat", 0));
  expect(await readProfile()).toMatchObject({ fields: { city: { value: "Trat", vis: 0 } } });
  await vi.advanceTimersByTimeAsync(5000);
  await early;
});

test("an emptied phone is gone from where older versions kept it, too", async () => {
  Object.assign(stored(), {
    contacts: { value: "+66 1", vis: 3 },
    contact_phone: { value: "+66 1", vis: 3 },
  });
  const { more } = await cards();
  await more.load();
  more.edit({ contact_phone: "" });
  await more.save();
  expect([stored()["contacts"]?.value, stored()["contact_phone"]?.value]).toEqual(["", ""]);
  // A field that never had a value is not sent at all, not even as an empty text.
  expect(stored()["contact_line"]).toBeUndefined();
});

// February 30 is refused before anything is sent, and an untouched card saves without a request.
// Only February 29 reaches the server, where the write succeeds though its reply is lost; asking
// twice must then end in null, not in an error.
test.each([
  ["30", 2, { error: "bad_value" }, undefined],
  ["29", 2, null, "02-29"],
  ["", null, null, undefined],
])("a birthday on day %s of month %s, with a lost reply", async (day, month, refusal, saved) => {
  const { birthday } = await cards();
  await birthday.load();
  birthday.edit({ day, month });
  server.faults.set("/svc/profile-field", { drop: "reply", times: 1 });
  expect(await birthday.save()).toEqual(refusal);
  expect(stored()["birthday"]?.value).toBe(saved);
});

test("a birthday that another phone has set stays as it is, and its level goes back where it could not be saved", async () => {
  const { birthday } = await cards();
  await birthday.load();
  birthday.edit({ day: "5", month: 3, levels: [3] });
  stored()["birthday"] = { value: "07-14", vis: 0 };
  await birthday.save();
  // The typed March 5 is a real day and so is sent, but the server keeps the date it has. The form
  // takes over that date with its level 0, which is why the failed move to 3 below must fall back
  // to 0.
  expect(stored()["birthday"]).toEqual({ value: "07-14", vis: 0 });
  server.net = "down";
  expect(await birthday.saveNow({ levels: [3] })).toMatchObject({ error: "net" });
  expect(birthday.read().values).toMatchObject({ saved: { day: 14, month: 7 }, levels: [0] });
});

test("a new name is asked about, and refused while the last one is fresh; after a lost reply it is nobody's new name", async () => {
  const { namingOf, profileForm } = await import("./profileForm");
  await profileForm.load();
  const naming = () => namingOf(profileForm.read().values);
  profileForm.edit({ bio: "On the road" });
  expect(naming()).toEqual({ isNew: false, isLocked: false });
  profileForm.edit({ displayName: "Noi" });
  expect(naming()).toEqual({ isNew: true, isLocked: false });
  server.faults.set("/svc/profile-save", { drop: "reply", times: 1 });
  expect(await profileForm.save()).toBeNull();
  // The save went through although its reply was lost, so "Noi" counts as the present name. That
  // fresh change also locks the handle, as the next edit shows.
  expect(naming()).toEqual({ isNew: false, isLocked: false });
  profileForm.edit({ handle: "noi" });
  expect(naming()).toEqual({ isNew: true, isLocked: true });
});

test("the server is asked for an address once the typing pauses, and only for one that could be free", async () => {
  const { check, handleCheck } = await import("./handleCheck");
  const asked = () => server.requests.filter(({ path }) => path === "/svc/handle-check").length;
  check("NOK", "nok");
  expect(handleCheck.read().text).toBe("profile_handle_current");
  check("no", "nok");
  expect(handleCheck.read().state).toBe("taken");
  // Each call clears the timer of the one before, so only "anton" is asked about. Moving on by 600
  // ms covers the pause of 400 ms and leaves time for the reply.
  for (const text of ["ant", "anto", "anton"]) check(text, "nok");
  await vi.advanceTimersByTimeAsync(600);
  expect([handleCheck.read().state, asked()]).toEqual(["taken", 1]);
  server.net = "down";
  check("anton2", "nok");
  await vi.advanceTimersByTimeAsync(600);
  // The earlier "taken" must not linger: a failed request leaves no verdict and no text.
  expect(handleCheck.read()).toEqual({ state: "idle" });
});

test.each([
  ["typed", (edit: (part: object) => void, value: object) => edit(value)],
  [
    "typed, and its card switched to others and back",
    (edit: (part: object) => void, value: object) => {
      edit({ levels: [2] });
      edit(value);
      edit({ levels: [0] });
    },
  ],
])(
  "what was %s under “Only me” stays so, though another phone made the card public meanwhile",
  async (_, type) => {
    Object.assign(stored(), {
      hobbies: { value: "Diving", vis: 0 },
      work_history: { value: '[{"id":"1","company":"Pier"}]', vis: 0 },
    });
    const { more, work } = await cards();
    await Promise.all([more.load(), work.load()]);
    type(more.edit, { contact_phone: "+66 1" });
    type(work.edit, { "#2": { id: "2", place: "Bar", role: "", years: "" } });
    // Raises all levels after the typing and before the save. The new texts must still go out with
    // 0, the level their cards showed, and not with the 3 that the server has by now.
    for (const field of Object.values(stored())) Object.assign(field, { vis: 3 });
    await Promise.all([more.save(), work.save()]);
    expect([stored()["contact_phone"]?.vis, stored()["work_history"]?.vis]).toEqual([0, 0]);
  },
);

test("a card made public takes along what stood there, and what another phone put in since only once it is seen", async () => {
  const job = (id: string) => ({ id, company: `Pier ${id}` });
  Object.assign(stored(), {
    contact_line: { value: "nok", vis: 0 },
    contact_email: { value: "old@coast.example", vis: 0 },
    contact_phone: { value: "", vis: 0 },
    work_history: { value: JSON.stringify([job("1")]), vis: 0 },
  });
  const { more, work, birthday } = await cards();
  const all = [more, work, birthday];
  const publish = () => {
    for (const { edit } of all) edit({ levels: [3] });
  };
  const save = () => Promise.all(all.map((card) => card.save()));
  await Promise.all(all.map((card) => card.load()));
  publish();
  // None of this was on the screen when the cards were made public. On saving, contact_line still
  // has the text it had then and goes to 3, but the changed email and the new phone stay at 0.
  // Work history is a single field with one level, so the unseen second job holds the whole list
  // at 0, and the birthday stays there likewise.
  Object.assign(stored(), {
    contact_email: { value: "new@coast.example", vis: 0 },
    contact_phone: { value: "+66 1", vis: 0 },
    work_history: { value: JSON.stringify([job("1"), job("2")]), vis: 0 },
    birthday: { value: "07-14", vis: 0 },
  });
  await save();
  const open = () => Object.keys(stored()).filter((key) => stored()[key]?.vis === 3);
  const before = open();
  expect(before).toContain("contact_line");
  for (const key of ["contact_email", "contact_phone", "contacts", "work_history", "birthday"])
    expect(before).not.toContain(key);
  expect(all.map((card) => card.read().values.levels)).toEqual([[0, 3], [0], [0]]);
  // By now the forms show what the other phone put in, so moving the level again covers those
  // texts as well.
  publish();
  await save();
  expect(open()).toEqual(
    expect.arrayContaining(["contact_email", "contact_phone", "work_history", "birthday"]),
  );
});
