// The phone's key-value store as `storage` uses it. Some values let their reader act as the user:
// they are encrypted before they reach the phone, and whoever reads them notices nothing.
import { xchacha20poly1305 } from "@noble/ciphers/chacha.js";
import { bytesToHex, concatBytes, hexToBytes, utf8ToBytes } from "@noble/hashes/utils.js";
import { strFromU8 } from "fflate";
import { keyValue } from "../../platform/keyValue";
import type { KeyValue } from "../../platform/keyValue.types";
import { protectedStorage } from "../../platform/protectedStorage";
import { keysWith } from "../config";
import { readKey } from "./secretKey";

const SECRET = keysWith("secret");
/** Tells an encrypted value apart from a plain one that an earlier version stored. */
const MARK = "enc1:";
const NONCE_BYTES = 24;

/** Some phones take long to open their protected storage. Whoever waited that long goes on, and asks again. */
const PATIENCE_MS = 1000;

let key: { read: Promise<Uint8Array>; tooLong: Promise<never> } | undefined;

function theKey(): Promise<Uint8Array> {
  if (!key) {
    const read = readKey();
    const tooLong = new Promise<never>((_, reject) => {
      setTimeout(() => reject(new Error("The protected storage does not answer")), PATIENCE_MS);
    });
    tooLong.catch(() => {});
    // The phone's protected storage may answer the next time.
    read.catch(() => {
      key = undefined;
    });
    key = { read, tooLong };
  }
  return Promise.race([key.read, key.tooLong]);
}

async function seal(text: string): Promise<string> {
  const nonce = protectedStorage.randomBytes(NONCE_BYTES);
  const sealed = xchacha20poly1305(await theKey(), nonce).encrypt(utf8ToBytes(text));
  return MARK + bytesToHex(concatBytes(nonce, sealed));
}

/**
 * Null for a value that was damaged or sealed with another installation's key: it is lost for good. Rejects
 * when the key cannot be read, which may pass.
 */
async function unseal(stored: string): Promise<string | null> {
  if (!stored.startsWith(MARK)) return stored;
  const ownKey = await theKey();
  try {
    const bytes = hexToBytes(stored.slice(MARK.length));
    const opened = xchacha20poly1305(ownKey, bytes.slice(0, NONCE_BYTES)).decrypt(bytes.slice(NONCE_BYTES));
    // It also serves script engines without a `TextDecoder`.
    return strFromU8(opened);
  } catch {
    return null;
  }
}

const secret: KeyValue = {
  async getItem(name) {
    const stored = await keyValue.getItem(name);
    return stored === null ? null : unseal(stored);
  },
  setItem: async (name, text) => keyValue.setItem(name, await seal(text)),
  removeItem: (name) => keyValue.removeItem(name),
};

/** Whether something is stored there that nobody can ever read again. Rejects while that cannot be told. */
export const isLost = async (name: string): Promise<boolean> =>
  (await keyValue.getItem(name)) !== null && (await secret.getItem(name)) === null;

/** Where a value of this name is kept. */
export const storeOf = (name: string): KeyValue => (SECRET.has(name) ? secret : keyValue);
