/*
 * Runs the wizard against a simulated server and checks what that server holds in the end, not
 * just what the wizard reports. Faults set on a path drop, delay or replace a reply for a given
 * number of requests, which is how lost answers, refusals and late arrivals are staged. Every test
 * starts with a new server and nui signed in.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { waitingOf } from "../../../dev/people/approvals";
import { createServer } from "../../../dev/testing/phone";
import { ownCampaignsOf } from "../../../dev/trade/campaigns";
import { KEYS } from "../../core/config";
import * as storage from "../../core/kept/storage";
import * as account from "../../core/who/account";
import { galleryControls } from "../../platform/gallery.web";
import { pictureEncoder } from "../../platform/pictureEncoder";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { businessPoint } from "../data/businessPoint";
import { cabinet, campaignBy } from "./campaigns";
import { createWizard } from "./wizard";

emptyPhone(Date.UTC(2026, 2, 7, 9));
let server: ReturnType<typeof createServer>;
/**
 * The ticket is stored first, so that whatever reacts to account.changed can already read the new
 * one.
 */
const signIn = async (handle: string) => {
  await storage.set(KEYS.ticket, `ticket-${handle}`);
  account.changed();
};
beforeEach(async () => {
  server = createServer();
  await storage.set(KEYS.deviceId, "phone");
  await signIn("nui");
  vi.spyOn(pictureEncoder, "toJpeg").mockResolvedValue({
    bytes: new Uint8Array([0xff, 0xd8, 0xff, 1]),
    width: 4,
    height: 3,
  });
});

const kept = () => [...ownCampaignsOf(server.world).values()];
const pier = { lat: 12.5, lon: 101.9 };

function dinner() {
  const wizard = createWizard(null);
  wizard.edit({ name: "Dinner", title: "Fish", point: pier });
  return wizard;
}

/**
 * Answers all that waits for review, taking each entry off the list before its callback runs, then
 * reloads the cabinet so that campaignBy can hand out the decided state.
 */
async function decide(isApproved: boolean) {
  for (const [id, { decide: say }] of waitingOf(server.world)) {
    waitingOf(server.world).delete(id);
    say(isApproved, "");
  }
  await cabinet.load();
}

test.each(["save", "me", "voice", "submit"])(
  "one campaign is sent in the end, whatever happened to the reply of %s",
  async (path) => {
    const wizard = dinner();
    wizard.edit({ voiceOn: true, voiceText: "Fish tonight" });
    // The request gets through and its reply is lost, so the wizard can't tell this from a request
    // that failed.
    server.faults.set(`/svc/adcab-${path}`, { drop: "reply", times: 1 });
    // Until the server can say whether it has it, nothing is saved again.
    if (path === "save") server.faults.set("/svc/adcab-me", { drop: "request", times: 2 });
    await wizard.finish(true);
    if (path === "save") {
      expect(wizard.read()).toMatchObject({ done: null, isSaving: false, form: { title: "Fish" } });
      await wizard.finish(true);
      expect(kept()).toHaveLength(1);
      wizard.edit({ name: "Dinner by the sea" });
      await wizard.finish(true);
    }
    expect(wizard.read().done).toContain("Отправлено на проверку");
    // A phone's network may have sent the first request twice by itself.
    const first = server.requests.find((one) => one.path === "/svc/adcab-save");
    await server.as("nui").post("/svc/adcab-save", first?.body);
    // toMatchObject compares array lengths too, so this also shows that there is one campaign and
    // no copy.
    expect(kept()).toMatchObject([{ review: "pending", latest: { creatives: [{ title: "Fish" }] } }]);
  },
);

test("a campaign that may not go to review yet stays a draft, and is sent later as the same", async () => {
  const wizard = dinner();
  server.faults.set("/svc/adcab-submit", { text: '{"error":"pending_limit"}', times: 1 });
  await wizard.finish(true);
  expect(wizard.read()).toMatchObject({
    done: null,
    message: expect.stringContaining("3 кампании на проверке"),
  });
  await wizard.finish(true);
  expect(kept()).toMatchObject([{ review: "pending", latest: { creatives: [{ title: "Fish" }] } }]);
});

test("a picture that is still on its way goes along; one that the server refuses stops the saving", async () => {
  const wizard = dinner();
  galleryControls.next.push([new Blob(["a"])], [new Blob(["b"])]);
  server.faults.set("/svc/adcab-image", { text: '{"error":"image_limit"}', times: 1 });
  // Not awaited, so that finish starts while the upload is under way. The refusal is used up here,
  // and the second picture gets through.
  void wizard.addImage();
  await wizard.finish(false);
  expect(kept()).toEqual([]);
  expect(wizard.read().message).toContain("лимит картинок");
  void wizard.addImage();
  await wizard.finish(false);
  expect(kept()[0]?.latest.creatives[0]?.image_key).toBe(wizard.read().form.imageKey);
  // Rules out that the two sides above agreed while empty.
  expect(wizard.read().form.imageKey).toBeTruthy();
});

test("drivers get the approved version until the new one is approved, and all the days that were ordered", async () => {
  await dinner().finish(true);
  server.world.passTime(19 * 24);
  await decide(true);
  // Kept as one object and read again by titles, which works as the server's world changes it in
  // place.
  const [its] = kept();
  // The end is counted from the approval: time spent waiting for the decision is not taken off the
  // run.
  expect(its?.approved?.ends_at).toBeGreaterThan(server.world.nowMs() + 29 * 24 * 3600_000);
  const again = createWizard(campaignBy(its?.id ?? ""));
  again.edit({ title: "Crab" });
  // Even with false, saving a change to an approved campaign sends it to review.
  await again.finish(false);
  expect(again.read().done).toContain("Отправлено на проверку");
  const titles = () => [its?.approved?.creatives[0]?.title, its?.latest.creatives[0]?.title];
  expect(titles()).toEqual(["Fish", "Crab"]);
  await decide(true);
  expect(titles()).toEqual(["Crab", "Crab"]);
});

test("only the answer about the circle that is looked at counts", async () => {
  const wizard = dinner();
  const circle = (radius: number, n: number) => {
    server.faults.set("/svc/adcab-reach", {
      delayMs: radius === 300 ? 40 : 0,
      text: `{"n":${n},"days":30}`,
      times: 1,
    });
    wizard.edit({ radius });
  };
  wizard.next();
  circle(300, 33);
  await vi.waitFor(() => expect(server.faults.size).toBe(0));
  circle(5000, 500);
  await vi.waitFor(() => expect(wizard.read().reach?.n).toBe(500));
  // Outlasts the 40 ms delay, so the late 33 for radius 300 has come in and must have been
  // ignored.
  await vi.advanceTimersByTimeAsync(100);
  expect(wizard.read().reach?.n).toBe(500);
});

// The second value is both what the server may keep and, by its length, how many saves it may
// receive: one when the switch falls into the save, none when it falls into the upload.
test.each([
  ["/svc/adcab-save", [{ owner: "u-nui" }]],
  ["/svc/adcab-image", []],
])("who signs in during %s finds nothing of it, and sends nothing of it", async (path, expected) => {
  // Set for nui so that the last line can show that the next person's form starts without it.
  businessPoint.set(pier);
  const wizard = dinner();
  server.faults.set(path, { delayMs: 20, times: 1 });
  galleryControls.next.push([new Blob(["a"])]);
  if (path.endsWith("image")) void wizard.addImage();
  const saving = wizard.finish(true);
  // An empty fault list means the delayed request has reached the server, so the sign-in falls in
  // the middle of it.
  await vi.waitFor(() => expect(server.faults.size).toBe(0));
  await signIn("nok");
  await vi.advanceTimersByTimeAsync(100);
  await saving;
  expect(kept()).toMatchObject(expected);
  const saves = server.requests.filter((one) => one.path === "/svc/adcab-save");
  expect(saves).toHaveLength(expected.length);
  expect(kept()[0]?.review).toBeUndefined();
  expect(createWizard(null).read().form).toMatchObject({ name: "", title: "", point: null, imageKey: null });
});
