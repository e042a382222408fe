/*
 * Edits the profile of "nok" on the screen and checks it from four sides: the server's record,
 * another member, a stranger's plain web request, and the owner's own preview. Both tests work on
 * this one account, partly through the page and partly by posting to the server directly, as a
 * second phone would. Visibility levels run through all of it: at 3 strangers see a field, at 2
 * members do, at 0 neither.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type { ProfileCard } from "../src/account/api.ts";
import type { Handshake } from "../src/business/api.ts";
import { journey } from "./app.ts";
import { picture } from "./picture.ts";

const app = journey();
/**
 * Hidden elements with the same test id are left out, since Playwright refuses to act on a locator
 * that matches several.
 */
const seen = (page: Page, id: string) => page.getByTestId(id).filter({ visible: true });
const press = (page: Page, id: string) => seen(page, id).click();

test("somebody edits their profile while its cards save, sends a framed picture, and others see what the preview says", async () => {
  const { server } = app;
  const { faults } = server;
  const page = await app.open({ as: "nok", screen: "profilebox", locale: "en_GB" });
  const record = async () => (await server.as("nok").post("/svc/profile")) as ProfileCard;

  // A card is on its way while the next words are typed into it and into another one.
  await seen(page, "prof-hometown").fill("Trat");
  await press(page, "prof-personal-vis-2");
  // Set after the level is chosen and before the save. The 13 characters typed next take about 780
  // ms at 60 ms each, longer than the 700 ms of delay, so the reply comes back in the middle of
  // the typing.
  faults.set("/svc/profile-field", { delayMs: 700, times: 5 });
  await press(page, "prof-personal-save");
  // Puts the caret behind "Trat", so that the rest is added there.
  await seen(page, "prof-hometown").press("End");
  await seen(page, "prof-hometown").pressSequentially(" and Ko Chang", { delay: 60 });
  await seen(page, "profile-bio").fill("");
  await seen(page, "profile-bio").pressSequentially("Slow roads, <b>good</b> noodles 🍜", { delay: 30 });
  // The server has the text as it was when the card was saved, while the input must keep the
  // longer one. A reply that overwrote the input would cut it back to "Trat".
  await expect.poll(async () => (await record()).fields["hometown"]).toEqual({ value: "Trat", vis: 2 });
  expect(await seen(page, "prof-hometown").inputValue()).toBe("Trat and Ko Chang");
  expect(await seen(page, "profile-bio").inputValue()).toBe("Slow roads, <b>good</b> noodles 🍜");

  await press(page, "prof-avatar");
  // The wait for the file chooser is set up together with the press that opens it; begun
  // afterwards it could miss the event.
  const [chooser] = await Promise.all([page.waitForEvent("filechooser"), press(page, "photo-from-gallery")]);
  await chooser.setFiles([await picture(page, "teal")]);
  await press(page, "crop-done");
  await seen(page, "photo-picker").waitFor({ state: "hidden" });
  const sent = server.requests.find(({ path }) => path === "/svc/profile-photo-up");
  expect(sent?.query).toMatchObject({ kind: "avatar" });

  // Another phone has a word in between; the reply to the new name is lost.
  await server.as("nok").post("/svc/profile-field", { key: "city", value: "Chanthaburi", vis: 2 });
  await seen(page, "profile-name").fill("Noi");
  // Only the first request is cut off, and the screen still has to arrive at "Profile saved".
  faults.set("/svc/profile-save", { breakAt: 0.5, times: 1 });
  await press(page, "profile-save");
  await seen(page, "dialog").getByRole("button", { name: "Save" }).click();
  await seen(page, "profile-said").getByText("Profile saved").waitFor();
  const { fields, displayName, bio } = await record();
  expect([displayName, bio]).toEqual(["Noi", "Slow roads, <b>good</b> noodles 🍜"]);
  // The city came from the other phone after this page was loaded. A save that sent its own old
  // value along would undo it.
  expect(fields).toMatchObject({
    city: { value: "Chanthaburi" },
    hometown: { value: "Trat and Ko Chang", vis: 2 },
    contact_phone: { vis: 0 },
  });

  await press(page, "prof-preview-open");
  const preview = await page.locator("body").innerText();
  // The `s` flag lets the dots run across line breaks, so this also checks the order of name, bio
  // and hometown.
  expect(preview).toMatch(/Noi.*Slow roads.*Trat and Ko Chang/s);
  // The number and a post are for Nok alone.
  expect(preview).not.toMatch(/555 0100|щётки/);
  const strangers = await (await fetch(`${server.url}/nok`)).text();
  expect(strangers).toContain("Slow roads");
  // City and hometown stand at level 2, for members, so the public page must have neither.
  expect(strangers).not.toMatch(/Trat|Chanthaburi|555 0100/);
});

/**
 * Kept apart from the contacts because the preview shows these as text, but contacts as buttons
 * without their values.
 */
const FACTS = ["hometown", "city", "languages", "hobbies", "work-place-0", "education-role-0"];
const CONTACTS = ["phone", "whatsapp", "telegram", "line", "wechat", "email", "instagram", "website"];

test("what each level shows to members and to strangers, the preview says, and a restart opens nothing again", async () => {
  const { server } = app;
  const [nok, member] = [server.as("nok"), server.as("grace_lin")];
  const page = await app.open({ as: "nok", screen: "profilebox", locale: "en_GB" });
  // All of it in sight: two quick touches at one place would count as one.
  await page.setViewportSize({ width: 412, height: 6000 });
  // The fields `work-place-0` and `education-role-0` exist only once an entry has been added.
  for (const kind of ["work", "education"]) await press(page, `prof-${kind}-add`);
  const fields = [...FACTS, ...CONTACTS.map((channel) => `contact_${channel}`)];
  // The distinct levels of the record's fields, apart from `work_status`. While a save is half
  // done there may be two, such as [3, 2], so comparing with [level] waits for the last field.
  const levelsNow = async () => {
    const { work_status: _, ...its } = ((await nok.post("/svc/profile")) as ProfileCard).fields;
    return [...new Set(Object.values(its).map(({ vis }) => vis))];
  };
  // The accepted request between the two is the way by which the member gets to see the profile
  // below.
  const { outgoing } = (await member.post("/svc/handshakes-list")) as { outgoing: Handshake[] };
  const request = outgoing.find(({ status }) => status === "accepted");

  for (const level of [3, 2, 0]) {
    // The level is part of the text: "hometown 103", then "hometown 102", then "hometown 100".
    // What is left over from an earlier round therefore does not count as shown.
    for (const field of fields) await seen(page, `prof-${field}`).fill(`${field} 10${level}`);
    for (const card of ["personal", "work", "education", "more"])
      await press(page, `prof-${card}-vis-${level}`);
    await press(page, "profile-save-all");
    await expect.poll(levelsNow).toEqual([level]);
    await page.getByText("Profile saved").last().waitFor();
    const shownIn = (text: string) => fields.filter((field) => text.includes(`${field} 10${level}`));
    const toMember = JSON.stringify(await member.post("/svc/handshake-sender", { id: request?.id }));
    expect(shownIn(toMember)).toEqual(level >= 2 ? fields : []);
    expect(shownIn(await (await fetch(`${server.url}/nok`)).text())).toEqual(level === 3 ? fields : []);
    await press(page, "prof-preview-open");
    await seen(page, "prof-preview").waitFor();
    expect(shownIn(await page.locator("body").innerText())).toEqual(level >= 2 ? FACTS : []);
    const buttons = CONTACTS.map((channel) => seen(page, `contact-${channel}`).count());
    // Eight equal counts fold into one entry, so {1} means that each contact has exactly one
    // button, and {0} that none has any.
    expect(new Set(await Promise.all(buttons))).toEqual(new Set([level >= 2 ? 1 : 0]));
    await press(page, "prof-preview-exit");
  }

  await page.reload();
  await expect.poll(() => seen(page, "prof-hometown").inputValue()).toBe("hometown 100");
  for (const field of ["hometown", "contact_phone"]) await seen(page, `prof-${field}`).fill("another");
  await press(page, "profile-save-all");
  await page.getByText("Profile saved").last().waitFor();
  // The form must send the level it loaded. One that fell back to a default after the reload would
  // bring a second level into this list.
  expect(await levelsNow()).toEqual([0]);
});
