import { beforeEach, expect, test, vi } from "vitest";
import { publicPage } from "../../../dev/publicPage.ts";
import { createServer, newPhone, START_MS } from "../../../dev/testing/phone.ts";
import { businessOf } from "../../../dev/trade/businesses.ts";
import { webStorage } from "../../platform/browser/webStorage.ts";
import { emptyPhone } from "../../platform/testing/emptyPhone.ts";

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  webStorage().setItem("kv:qv_ticket", "ticket-nui");
  server = createServer();
});

const open = () => import("./businessForm");
const ofNui = () => {
  const its = businessOf(server.world, { id: "u-nui" });
  if (!its) throw new Error("Nui has no business");
  return its;
};
const pageStatus = () => publicPage(server.world, `/${ofNui().profile.slug}`, "x")?.status;

test("a badge touched before the business was ever loaded loses nothing that is stored", async () => {
  const { businessForm, switchBadge } = await open();
  const { businessName, slug, badges = [] } = ofNui().profile;
  server.net = "down";
  await businessForm.load();
  expect(await switchBadge("guarantee")).toMatchObject({ error: "net" });
  expect(businessForm.read().values.badges).toEqual([]);
  server.net = "up";
  expect(await switchBadge("open_daily")).toBeNull();
  expect(ofNui().profile).toMatchObject({
    businessName,
    slug,
    isPublic: true,
    badges: [...badges, "open_daily"],
  });
});

test("hidden, shown and hidden within a second, the page is gone; a switch that failed goes back", async () => {
  const { businessForm } = await open();
  await businessForm.load();
  server.faults.set("/svc/business-profile-save", { delayMs: 5000, times: 1 });
  const saves = [false, true, false].map((isPublic) => businessForm.saveNow({ isPublic }));
  await vi.advanceTimersByTimeAsync(6000);
  expect(await Promise.all(saves)).toEqual([null, null, null]);
  expect([pageStatus(), businessForm.read().values.isPublic]).toEqual([404, false]);
  server.net = "down";
  await businessForm.saveNow({ isPublic: true });
  expect(businessForm.read().values.isPublic).toBe(false);
});

test("what is typed stays while a switch is saved, and goes along with it", async () => {
  const { businessForm, nameBusiness, setAddress } = await open();
  await businessForm.load();
  const { slug } = businessForm.read().values;
  nameBusiness("Отель Sunset");
  ofNui().profile.city = "From another phone";
  await businessForm.saveNow({ seoIndexable: true });
  expect(ofNui().profile).toMatchObject({ businessName: "Отель Sunset", slug, city: "From another phone" });
  setAddress("Sunset Hotel!");
  expect(businessForm.read().values.slug).toBe("sunsethotel");
});

test("a page can be hidden though something is typed that the server does not take", async () => {
  const { businessForm } = await open();
  await businessForm.load();
  businessForm.edit({ countryOfOperation: "Афганистан" });
  expect(await businessForm.saveNow({ isPublic: false })).toBeNull();
  expect([pageStatus(), ofNui().profile.countryOfOperation]).toEqual([404, "Таиланд"]);
  expect(businessForm.read().values.countryOfOperation).toBe("Афганистан");
});

test("who corrects a vacancy's title leaves alone what another phone has changed of it", async () => {
  const { vacancyFormFor } = await import("./vacancyForm");
  const { vacancies } = await import("./vacancies");
  await server.as("nui").post("/svc/business-vacancy-save", { vacancy: { title: "Cook", salaryMin: 100 } });
  await vacancies.load();
  const [cook] = vacancies.read().value ?? [];
  const form = vacancyFormFor(cook ?? null);
  form.edit({ title: "Chef" });
  const now = { ...cook, salaryMin: 200, status: "closed" };
  await server.as("nui").post("/svc/business-vacancy-save", { vacancy: now });
  expect(await form.save()).toBeNull();
  expect(ofNui().vacancies[0]).toMatchObject({ title: "Chef", salaryMin: 200, status: "closed" });
});

test("a picture stands in the gallery once, and another one beside it", async () => {
  const { sendPicture } = await open();
  const before = ofNui().profile.photos?.length ?? 0;
  const jpeg = (byte: number) => new Uint8Array([0xff, 0xd8, 0xff, byte]);
  server.net = "deaf";
  const lost = sendPicture("gallery", jpeg(1));
  await vi.advanceTimersByTimeAsync(100_000);
  server.net = "up";
  expect(await lost).toMatchObject({ error: "net" });
  server.faults.set("/svc/profile-photo-up", { drop: "reply", times: 1 });
  for (const byte of [1, 2, 3]) expect(await sendPicture("gallery", jpeg(byte))).toBeNull();
  expect(ofNui().profile.photos).toHaveLength(before + 3);
  // A reply that says nothing is no picture.
  server.faults.set("/svc/profile-photo-up", { text: "{}" });
  for (const target of ["gallery", "cover"] as const)
    expect(await sendPicture(target, jpeg(4))).toMatchObject({ error: "bad_json" });
});
