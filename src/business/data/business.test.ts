import { beforeEach, expect, test, vi } from "vitest";
import { businessOf } from "../../../dev/businesses.ts";
import { publicPage } from "../../../dev/publicPage.ts";
import { createServer, newPhone, START_MS } from "../../../dev/testing/phone.ts";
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

test("a vacancy whose reply was lost is there once, with what was corrected", async () => {
  const { saveVacancy, vacancies } = await import("./vacancies");
  await vacancies.load();
  server.faults.set("/svc/business-vacancy-save", { drop: "reply", times: 1 });
  const cook = { id: undefined, title: "Cook" } as never;
  expect(await saveVacancy(cook)).toMatchObject({ error: "net" });
  expect(await saveVacancy({ ...(cook as object), city: "Khao Thong" } as never)).toBeNull();
  const cooks = ofNui().vacancies.filter(({ title }) => title === "Cook");
  expect(cooks).toMatchObject([{ city: "Khao Thong" }]);
});
