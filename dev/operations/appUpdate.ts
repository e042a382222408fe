// The newest build of the app. In the scene "update" there is one to install.
import { Readable } from "node:stream";
import { setTimeout as wait } from "node:timers/promises";
import type { UpdateInfo } from "../../src/app/update/selfUpdate.ts";
import { type Operations, Reply } from "../operation.ts";

const PARTS = 40;
const PART = new Uint8Array(64 * 1024);

/** Takes a while, as over the air. */
async function* packageInParts() {
  for (let n = 0; n < PARTS; n++) {
    await wait(50, undefined, { ref: false });
    yield PART;
  }
}

export const appUpdate = {
  "GET /app/latest": ({ world, headers }): UpdateInfo => {
    const code = world.scene === "update" ? 2 : 1;
    const url = `http://${headers.host}/app/trovik-${code}.apk`;
    return { code, url, version: `0.${code}.0` };
  },
  // With "?unmeasured" it does not say how long it is.
  "GET /app/": ({ query }) =>
    new Reply(
      200,
      Readable.from(packageInParts()),
      "application/vnd.android.package-archive",
      query.has("unmeasured") ? {} : { "content-length": String(PARTS * PART.length) },
    ),
} satisfies Operations;
