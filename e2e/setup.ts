// Runs before the journeys, which go side by side.
import { existsSync } from "node:fs";
import { APP_DIR, prepareBrowser } from "./browser.ts";

export default async function setup(): Promise<void> {
  if (!existsSync(`${APP_DIR}/index.html`))
    throw new Error("There is no browser build. `npm run web` makes one.");
  await prepareBrowser();
}
