/*
 * Checks the small functions behind the lists of jobs and the page of a business, and also how the
 * resume form saves after a failed load. Each test starts with a new phone, a stored ticket and a
 * new simulated server, so nothing changed in one server's world reaches the next test.
 */
import { beforeEach, expect, test } from "vitest";
import { resumeOf } from "../../../dev/people/seekers.ts";
import { createServer, newPhone, START_MS } from "../../../dev/testing/phone.ts";
import { webStorage } from "../../platform/browser/webStorage.ts";
import { emptyPhone } from "../../platform/testing/emptyPhone.ts";
import { matching } from "./matching";
import { groupedPayText, payText } from "./pay";
import { shownOf } from "./shownBusiness";

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  webStorage().setItem("kv:qv_ticket", "ticket-nok");
  server = createServer();
});

test("a resume first opened without a network keeps what the server has, its anonymity above all", async () => {
  // Imported inside the test, so that this import comes after beforeEach has prepared the storage
  // and the server.
  const { resumeForm } = await import("../resume/resumeForm");
  const resume = () => resumeOf(server.world, "u-nok");
  server.net = "down";
  // This load meets a dead network, so the edit below is made without knowledge of what the server
  // holds.
  await resumeForm.load();
  resumeForm.edit({ education: "Driving school" });
  expect(await resumeForm.save()).toMatchObject({ error: "net" });
  server.net = "up";
  expect(await resumeForm.save()).toBeNull();
  // Education alone was typed. The other values are the server's own, and they would be lost if
  // the form sent its blanks for fields that it had not loaded.
  expect(resume()).toMatchObject({
    experience: "Six years on coast roads, by day and by night.",
    education: "Driving school",
    minSalary: 24_000,
    stealthRules: { hideIdentity: true },
  });
});

test("the page of a business shows its own record before the row of the list, and nothing twice", () => {
  // The cast lets a row with just the fields that matter here pass the type.
  const row = { id: "biz:a", name: "Row", photo: "p1", badges: ["hiring"], lat: 12.5, lon: 101.9 } as never;
  const plain = shownOf(row, null);
  expect(plain).toMatchObject({ title: "Row", badges: ["hiring"], at: { lat: 12.5, lon: 101.9 } });
  // With no record, the row's picture becomes the banner, so the logo is left undefined.
  expect([plain.banner, plain.logo]).toEqual([expect.stringMatching(/\/ph\/p1$/), undefined]);
  const record = {
    businessName: "Own",
    badges: [],
    bannerUrl: "https://x.test/b.jpg",
    lat: 0,
    lng: 0,
  } as never;
  // The record's empty list of badges wins over the row's, but its position of 0, 0 counts as none
  // and gives way to the row's.
  expect(shownOf(row, record)).toMatchObject({
    title: "Own",
    badges: [],
    banner: "https://x.test/b.jpg",
    logo: plain.banner,
    at: { lat: 12.5, lon: 101.9 },
  });
});

test("the blank that keyboards put behind a word hides no job", () => {
  const cook = { title: "พ่อครัว", city: "ตราด" } as never;
  // A query of one blank trims to nothing, which keeps every job.
  expect([matching([cook], "พ่อครัว "), matching([cook], " "), matching([cook], "ช่าง")]).toEqual([
    [cook],
    [cook],
    [],
  ]);
});

// The dot in the patterns takes whatever sign groups the thousands. The last case names no sum:
// one writer gives a phrase and the other gives null.
test.each([
  [{ salaryMin: 30000, salaryMax: 50000 }, "30000 - 50000 RUB", /^30.000 - 50.000 USD$/],
  [{ salaryMin: 0, salaryMax: 50000, currency: "THB" }, " - 50000 THB", /^ - 50.000 THB$/],
  [{}, "Зарплата по договоренности", null],
])("the pay of %j", (pay, plain, grouped) => {
  expect(payText(pay as never)).toBe(plain);
  const its = groupedPayText(pay as never);
  if (grouped) expect(its).toMatch(grouped);
  else expect(its).toBeNull();
});
