/*
 * Changes places while replies get lost after the server has already done the work, so that a
 * repeated request must not count twice. The first journey covers photos and a corrected phone
 * number, the second a place removed by its author. Results are read from the page and also from
 * the server's requests and its list of waiting approvals.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { waitingOf } from "../dev/people/approvals.ts";
import { cardById } from "../dev/places/placeCards.ts";
import { journey } from "./app.ts";
import { picture } from "./picture.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).tap();
const reads = (page: Page, id: string, text: string) =>
  expect.poll(() => page.getByTestId(id).innerText()).toContain(text);

test("photos of a place go up once whatever the network does, and its card can be corrected", async () => {
  const { faults, requests } = app.server;
  const page = await app.open({ as: "nok", link: "geo:12.54256,101.93654", locale: "en_GB" });
  const add = async (...colours: string[]) => {
    const files = await Promise.all(colours.map((colour) => picture(page, colour)));
    // The wait for the chooser begins along with the tap; begun afterwards, it could miss the
    // event.
    const [chooser] = await Promise.all([page.waitForEvent("filechooser"), press(page, "photo-add")]);
    // Plain text under a picture's name, which must be turned down without using up one of the
    // places left.
    const none = { name: "text.jpg", mimeType: "image/jpeg", buffer: Buffer.from("no picture") };
    await chooser.setFiles([none, ...files]);
  };
  const left = (count: number) => reads(page, "place-photos", `${count} left`);

  await page.getByTestId("photo-add").waitFor();
  await left(5);
  faults.set("/svc/photo-up", { drop: "reply" });
  await add("red", "green");
  // Five places less red and green leave three, although the replies were lost and the file that
  // is no picture came along.
  await left(3);
  await reads(page, "photo-said", "One photo is too large");
  await reads(page, "photo-said", "went to review");
  // The picture is 2400 by 1800: w shows that it was made smaller before sending, while oh still
  // gives the height it had.
  expect(requests.find(({ path }) => path === "/svc/photo-up")?.query).toMatchObject({
    w: "1600",
    oh: "1800",
  });
  faults.delete("/svc/photo-up");
  // The browser makes the same bytes of them, and the server knows those.
  await add("green", "blue");
  // Green is known already, so blue alone counts and three become two.
  await left(2);
  await page.getByLabel("Remove the photo").first().tap();
  // Removing a photo gives its place back.
  await left(3);

  await press(page, "card-edit");
  await page.getByTestId("card-phone").fill("+66 39 111 222");
  faults.set("/svc/place-edit", { drop: "reply" });
  await press(page, "card-send");
  await reads(page, "card-said", "No connection");
  faults.delete("/svc/place-edit");
  // The first attempt reached the server though the page heard nothing, so this sends the same
  // correction again.
  await press(page, "card-send");
  await reads(page, "card-result", "Edit submitted for moderation");
  const corrections = [...waitingOf(app.server.world).values()].filter(({ what }) => what.includes("39 111"));
  // Both attempts together may leave one correction waiting, not two.
  expect(corrections).toHaveLength(1);
});

test("who takes their own place off the map leaves its neighbours there, and a refused answer earns no thanks", async () => {
  const { faults, requests, world } = app.server;
  const cafe = cardById(world, "pl-coffee-suan-phai-cafe");
  // Makes nok the author of the café in the server's data, before the page loads the card.
  if (cafe) cafe.author = "u-nok";
  const page = await app.open({ as: "nok", link: "geo:12.57492,101.90072", locale: "en_GB" });
  await page.getByTestId("place-still-yes").waitFor();
  // The refusal comes as an error within the answer's text, so the page has to read it before
  // giving thanks.
  faults.set("/svc/fsq-mark", { text: '{"error":"too_far","state":{"batch":1,"dim":false}}' });
  await press(page, "place-still-yes");
  await reads(page, "place-still-said", "Couldn't send");

  // The first reply is lost after the removal, and the second round asks for the same place again;
  // both must end in "Place removed".
  faults.set("/svc/place-remove", { drop: "reply", times: 1 });
  for (const _ of ["once", "again"]) {
    await press(page, "card-gone");
    await page.getByTestId("dialog").getByRole("button", { name: "It closed" }).tap();
    await reads(page, "card-result", "Place removed");
  }
  const named = requests.filter(({ path }) => path === "/svc/place-remove" || path === "/svc/place-edit");
  // A request that had slipped to a neighbour would add a second id to the set.
  expect(new Set(named.map(({ body }) => body["placeId"]))).toEqual(new Set([cafe?.id]));
});
