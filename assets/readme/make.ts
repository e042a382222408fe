// Takes the pictures of the running app that the README shows: npm run web && npx node assets/readme/make.ts [name …]
import { join } from "node:path";
import type { Page } from "playwright-core";
import { startServer } from "../../dev/server.ts";
import { APP_DIR, openBrowser, openPhone } from "../../e2e/browser.ts";

interface Picture {
  name: "day" | "night" | "place" | "event" | "feed";
  isDark?: boolean;
  parameters: Record<string, string>;
  /** Brings the app to what the picture shows. */
  prepare(page: Page): Promise<unknown>;
}

const PICTURES: readonly Picture[] = [
  {
    name: "day",
    parameters: { drive: "coast", fromMin: "8.8", link: "geo:0,0?q=12.503993,101.827242(Palm Beach)" },
    async prepare(page) {
      await page.getByTestId("place-lead").click();
      await page.getByTestId("way-time").waitFor();
      await page.getByTestId("trip-toggle").click();
      await page.evaluate("phone.drive.pace(4)");
      // In the village by the sea, where there is most to see.
      await page.getByText(/^0\.[4-9] km$/).waitFor({ timeout: 120_000 });
      await page.evaluate("phone.drive.pace(1)");
    },
  },
  {
    name: "night",
    isDark: true,
    parameters: {},
    async prepare(page) {
      await page.getByTestId("dest-input").fill("Two Moons Bay");
      await page.getByTestId("dest-hit-0").click();
      await page.getByTestId("route-variant-nohwy").waitFor();
    },
  },
  {
    name: "place",
    parameters: { link: "geo:0,0?q=12.503993,101.827242(Palm Beach)" },
    prepare: (page) => page.getByTestId("place-lead").waitFor(),
  },
  {
    name: "event",
    isDark: true,
    parameters: { screen: "events" },
    async prepare(page) {
      await page.getByTestId("event-card").first().waitFor();
      await page.mouse.move(200, 500);
      await page.mouse.wheel(0, 900);
      await page.getByText("How nets were dyed with bark").click();
    },
  },
  {
    name: "feed",
    parameters: { screen: "feed" },
    async prepare(page) {
      await page
        .getByTestId(/^post-/)
        .first()
        .scrollIntoViewIfNeeded();
      await page.mouse.wheel(0, 500);
    },
  },
];
/** Until the map has drawn what came into sight. */
const DRAWN_MS = 4000;

const wanted = process.argv.slice(2);
const browser = await openBrowser();
for (const { name, isDark = false, parameters, prepare } of PICTURES) {
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  // A world of its own: the drive of one picture counts in none of the others.
  const server = await startServer({ appDir: APP_DIR });
  const stored = {
    qv_lang: "en",
    qv_theme: isDark ? "dark" : "light",
    qv_mapscheme: isDark ? "night" : "day",
    qv_mode: "companion",
    qv_ticket: "ticket-nok",
    qv_ticket_kind: "mail",
  };
  const query = new URLSearchParams({
    speed: "0",
    location: "granted",
    welcome: "no",
    locale: "en_GB",
    ...parameters,
  });
  const page = await openPhone(browser, `${server.url}/?${query}`, (context) =>
    context.addInitScript((its) => {
      for (const [key, text] of Object.entries(its)) localStorage.setItem(`kv:${key}`, text);
    }, stored),
  );
  await prepare(page);
  await page.waitForTimeout(DRAWN_MS);
  await page.screenshot({ path: join(import.meta.dirname, `${name}.png`) });
  // Its map would go on taking the time that the next picture needs.
  await page.context().close();
  await server.close();
}
await browser.close();
