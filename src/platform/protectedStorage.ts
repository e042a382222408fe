/*
 * Passes reading and writing on to Expo's secure store under the given names, and random bytes to
 * expo-crypto.
 */
import { getRandomBytes } from "expo-crypto";
import { getItemAsync, setItemAsync } from "expo-secure-store";
import type { ProtectedStorage } from "./protectedStorage.types";

export const protectedStorage: ProtectedStorage = {
  getItem: (name) => getItemAsync(name),
  setItem: (name, text) => setItemAsync(name, text),
  randomBytes: getRandomBytes,
};
