// Takes the pictures of the running app that the README shows: npm run web && npx node assets/readme/make.ts
import { join } from "node:path";
import { startServer } from "../../dev/server.ts";
import { APP_DIR, openBrowser, openPhone } from "../../e2e/browser.ts";

const LOOKS = [
  { name: "day", theme: "light" },
  { name: "night", theme: "dark" },
];
const LIGHTHOUSE = "geo:0,0?q=12.62,101.87(Lighthouse)";
const PARAMETERS = new URLSearchParams({ drive: "town", speed: "0", link: LIGHTHOUSE, welcome: "no" });
/** By then the car is on its way, and the next turn in sight. */
const DRIVEN_MS = 24_000;

const server = await startServer({ appDir: APP_DIR });
const browser = await openBrowser();
for (const { name, theme } of LOOKS) {
  const stored = { qv_lang: "en", qv_theme: theme, qv_mapscheme: name };
  const page = await openPhone(browser, `${server.url}/?${PARAMETERS}`, (context) =>
    context.addInitScript((its) => {
      for (const [key, text] of Object.entries(its)) localStorage.setItem(`kv:${key}`, text);
    }, stored),
  );
  await page.getByText("Lead here").click();
  await page.getByTestId("way-time").waitFor();
  await page.getByTestId("trip-toggle").click();
  await page.evaluate(async (drivenMs) => {
    const { drive } = (window as unknown as { phone: { drive: { pace(speed: number): void } } }).phone;
    const pass = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
    drive.pace(8);
    await pass(drivenMs);
    drive.pace(1);
    // Until the map has drawn what came into sight.
    await pass(4000);
  }, DRIVEN_MS);
  await page.screenshot({ path: join(import.meta.dirname, `${name}.png`) });
}
await browser.close();
await server.close();
