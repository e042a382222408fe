/*
 * Reads the key from the secure store, where it lies as hex, and makes it on the first call.
 */
import { bytesToHex, hexToBytes } from "@noble/hashes/utils.js";
import { getRandomBytes } from "expo-crypto";
import * as SecureStore from "expo-secure-store";
import type { ProtectedKey } from "./protectedKey.types";

const NAME = "trovik.secrets";

export const protectedKey: ProtectedKey = {
  async read() {
    const stored = await SecureStore.getItemAsync(NAME);
    if (stored) return hexToBytes(stored);
    const fresh = getRandomBytes(32);
    // Stored before it is given out, so nobody receives a key that could not be kept.
    await SecureStore.setItemAsync(NAME, bytesToHex(fresh));
    return fresh;
  },
  randomBytes: getRandomBytes,
};
