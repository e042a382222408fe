// The app's server for unit tests: answers what a test says and remembers what it was asked.
import { gunzipSync, strFromU8 } from "fflate";
import { vi } from "vitest";

export interface Asked {
  method: string;
  /** With the query. */
  path: string;
  headers: Record<string, string>;
  // biome-ignore lint/suspicious/noExplicitAny: tests look at whatever was sent.
  body: any;
}

/** A reply's JSON, or a status with a body; "down" fails at once, "silent" never answers. */
export type Answer = "down" | "silent" | { status?: number; json?: unknown; text?: string };

function bodyOf(body: unknown): unknown {
  if (body instanceof Uint8Array) {
    const isGzip = body[0] === 0x1f && body[1] === 0x8b;
    return isGzip ? JSON.parse(strFromU8(gunzipSync(body))) : body;
  }
  return typeof body === "string" ? JSON.parse(body) : body;
}

/** Takes the place of `fetch` until the test ends. */
export function fakeServer(answer: (asked: Asked) => Answer = () => ({ json: {} })): Asked[] {
  const asked: Asked[] = [];
  vi.stubGlobal("fetch", async (address: string, init: RequestInit = {}) => {
    const { pathname, search } = new URL(address);
    const request = {
      method: init.method ?? "GET",
      path: pathname + search,
      headers: { ...(init.headers as Record<string, string>) },
      body: bodyOf(init.body),
    };
    asked.push(request);
    const reply = answer(request);
    if (reply === "down") throw new TypeError("Network request failed");
    if (reply === "silent") {
      return new Promise((_, reject) =>
        init.signal?.addEventListener("abort", () => reject(init.signal?.reason)),
      );
    }
    return new Response(reply.text ?? JSON.stringify(reply.json), { status: reply.status ?? 200 });
  });
  return asked;
}
