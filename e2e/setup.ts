// The journeys run side by side: the browser is unpacked before the first begins.
export { prepareBrowser as default } from "./browser.ts";
