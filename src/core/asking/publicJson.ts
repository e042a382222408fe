import { fromJson } from "../checked";

const TIMEOUT_MS = 15_000;

/**
 * What lies for everybody at an address, on whichever server: the request says nothing of who asks. Rejects when
 * no JSON comes in time. The app's own operations go through `server.ts`.
 */
export async function publicJson(
  address: string,
  headers: Readonly<Record<string, string>> = {},
): Promise<unknown> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), TIMEOUT_MS);
  try {
    // biome-ignore lint/style/noRestrictedGlobals: No operation of the app's own server.
    const reply = await fetch(address, { headers, signal: abort.signal });
    if (!reply.ok) throw new Error(`The server answered ${reply.status}`);
    return fromJson(await reply.text());
  } finally {
    clearTimeout(timer);
  }
}
