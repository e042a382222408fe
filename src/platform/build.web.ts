/*
 * Gives the browser's build constant facts, except for addresses that follow the origin the page
 * came from. Without a document, as in Node, a fixed host takes the origin's place, because there
 * is no window to ask.
 */
import type { BuildFacts } from "./build.types";

/** The page's own server answers its requests, whatever port it was started on. */
const apiBase = typeof document === "undefined" ? "http://trovik.test" : window.location.origin;

export const build: BuildFacts = {
  apiBase,
  forecastBase: typeof document === "undefined" ? "http://trovik.test" : window.location.origin,
  linkHost: typeof document === "undefined" ? "trovik.test" : window.location.host,
  stockBase: "",
  sponsorSite: "https://ostrel.example",
  lineChannelId: "2000000000",
  versionName: "0.1.0",
  buildCode: 1,
  buildRev: "00000000",
  packageId: "app.trovik.companion",
  channel: "site",
  freeMaps: apiBase,
  topoTiles: [`${apiBase}/topo/{z}/{x}/{y}.png`],
};
