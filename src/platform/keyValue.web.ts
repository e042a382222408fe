/*
 * Keeps the texts in web storage under prefixed keys, and fails on demand through its controls.
 */
import { controls } from "./browser/phone";
import { webStorage } from "./browser/webStorage";
import type { KeyValue } from "./keyValue.types";

const PREFIX = "kv:";

export const keyValueControls = controls("keyValue", {
  /** "read" and "write" make that half fail, as a full or broken disk does. */
  broken: { read: false, write: false },
});

export const keyValue: KeyValue = {
  async getItem(key) {
    if (keyValueControls.broken.read) throw new Error("The store cannot be read");
    // An empty text comes back as null, as the interface demands; ?? would let it through.
    return webStorage().getItem(PREFIX + key) || null;
  },
  async setItem(key, text) {
    if (keyValueControls.broken.write) throw new Error("The store cannot be written");
    webStorage().setItem(PREFIX + key, text);
  },
  async removeItem(key) {
    // Removing counts as writing, so a broken write half stops it too.
    if (keyValueControls.broken.write) throw new Error("The store cannot be written");
    webStorage().removeItem(PREFIX + key);
  },
};
