/** What was fixed when this build was made; each fact may be missing. */
export interface BuildFacts {
  /** The server's base address; empty for the built-in one. */
  apiBase: string;
  /** Where the app's short links are published. */
  linkHost: string;
  /** The weather forecast's base address; empty for none. */
  forecastBase: string;
  /** Where ready-made pictures lie; empty for the server's own. */
  stockBase: string;
  /** The sponsor's page. */
  sponsorSite: string;
  lineChannelId: string;
  versionName: string;
  buildCode: number;
  /** The source revision: 8 hexadecimal digits. */
  buildRev: string;
  packageId: string;
  /** Where its users got it: a store brings them newer versions, any other place leaves that to the app. */
  channel: "store" | "site";
  /** The public map service for builds without maps of their own. */
  freeMaps: string;
  /** Pictures of mountains and valleys, at one or several addresses. */
  topoTiles: readonly string[];
}
