import { bytesToHex, hexToBytes } from "@noble/hashes/utils.js";
import { webStorage } from "./browser/webStorage";
import type { ProtectedKey } from "./protectedKey.types";

const NAME = "protected:secrets";

/** A browser has no protected storage: the key lies beside the values, which is enough to develop with. */
export const protectedKey: ProtectedKey = {
  async read() {
    const stored = webStorage().getItem(NAME);
    if (stored) return hexToBytes(stored);
    const fresh = protectedKey.randomBytes(32);
    webStorage().setItem(NAME, bytesToHex(fresh));
    return fresh;
  },
  randomBytes: (count) => crypto.getRandomValues(new Uint8Array(count)),
};
