/*
 * Drives the business screen as its owner and checks what is stored, by asking the same server
 * over HTTP in between. Steps on the phone alternate with those reads, so a value shown on the
 * screen alone is not taken as saved. Faults are set before the press whose request they slow
 * down.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type { BusinessRecord } from "../src/business/api.ts";
import { journey } from "./app.ts";
import { picture } from "./picture.ts";

const app = journey();
/**
 * A click fails when its locator matches two elements, so hidden ones with the same id are left
 * out.
 */
const seen = (page: Page, id: string) => page.getByTestId(id).filter({ visible: true });
const press = (page: Page, id: string) => seen(page, id).click();

test("a business gets pictures and words, hides at once, and its page says what the preview said", async () => {
  const { server } = app;
  const page = await app.open({ as: "nui", screen: "businessbox", locale: "en_GB" });
  const record = async () => (await server.as("nui").post("/svc/business-profile")) as BusinessRecord;
  const { slug } = await record();
  // Comes from Node and not from the page, so it carries none of the owner's cookies.
  const strangers = () => fetch(`${server.url}/${slug}`);

  // Words are typed while the picture is on its way.
  server.faults.set("/svc/profile-photo-up", { delayMs: 500, times: 1 });
  await press(page, "biz-gallery-add");
  // The wait has to begin before the press, or the event could pass with nobody listening.
  const [chooser] = await Promise.all([page.waitForEvent("filechooser"), press(page, "photo-from-gallery")]);
  await chooser.setFiles([await picture(page, "orange")]);
  await press(page, "crop-done");
  await seen(page, "photo-picker").waitFor({ state: "hidden" });
  const { photos = [] } = await record();
  const sent = server.requests.find(({ path }) => path === "/svc/profile-photo-up");
  expect(sent?.query).toMatchObject({ kind: "biz_gallery" });

  await seen(page, "biz-businessName").fill("Nui & <sons>");
  await seen(page, "biz-line").fill("nuidives");
  // Another phone opens earlier.
  const stored = await record();
  // The form on the first phone was filled before this and knows nothing of the new hours. Its
  // save must keep them, and the pictures too.
  await server
    .as("nui")
    .post("/svc/business-profile-save", { profile: { ...stored, workingHours: "07:00-19:00" } });
  await press(page, "biz-save");
  await expect.poll(async () => (await record()).businessName).toBe("Nui & <sons>");
  expect(await record()).toMatchObject({ slug, workingHours: "07:00-19:00", photos });

  await press(page, "biz-preview");
  await seen(page, "biz-preview-card").waitFor();
  const preview = await seen(page, "biz-preview-card").innerText();
  expect(preview).toMatch(/Nui & <sons>.*07:00-19:00/s);
  // The page's source has the name escaped, `&amp;` for `&`, while the preview is compared as
  // visible text.
  const html = await (await strangers()).text();
  for (const text of ["Nui &amp; &lt;sons&gt;", "07:00-19:00", "nuidives", photos.at(-1) ?? "?"]) {
    expect(html).toContain(text);
  }
  await press(page, "biz-preview-exit");

  server.faults.set("/svc/business-profile-save", { delayMs: 1500, times: 1 });
  // The first save takes 1.5 seconds, so the later presses fall into it; the last one, "off", has
  // to win, and strangers get a 404.
  for (const key of ["off", "on", "off"]) await press(page, `biz-public-${key}`);
  await expect.poll(async () => (await strangers()).status).toBe(404);
  await page.evaluate("phone.network.offline()");
  await press(page, "biz-public-on");
  // Without a network "on" cannot be saved, so the switch has to return to "off".
  await expect.poll(() => seen(page, "biz-public-off").getAttribute("aria-checked")).toBe("true");
});
