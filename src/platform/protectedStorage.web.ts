import { webStorage } from "./browser/webStorage";
import type { ProtectedStorage } from "./protectedStorage.types";

const PREFIX = "protected:";

/** A browser has none: the texts lie beside all others, which is enough to develop with. */
export const protectedStorage: ProtectedStorage = {
  getItem: async (name) => webStorage().getItem(PREFIX + name),
  setItem: async (name, text) => webStorage().setItem(PREFIX + name, text),
  randomBytes: (count) => crypto.getRandomValues(new Uint8Array(count)),
};
