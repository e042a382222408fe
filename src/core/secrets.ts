// Some stored values let their reader act as the user: they are encrypted before they reach the
// phone's store, and whoever reads them through `storage` notices nothing.
import { xchacha20poly1305 } from "@noble/ciphers/chacha.js";
import { bytesToHex, concatBytes, hexToBytes, utf8ToBytes } from "@noble/hashes/utils.js";
import { protectedKey } from "../platform/protectedKey";
import { KEYS } from "./config";

const SECRET_KEYS: ReadonlySet<string> = new Set([KEYS.ticket, KEYS.cpnMine]);
/** Tells an encrypted value apart from a plain one that an earlier version stored. */
const MARK = "enc1:";
const NONCE_BYTES = 24;

let key: Promise<Uint8Array> | undefined;

async function theKey(): Promise<Uint8Array> {
  key ??= protectedKey.read();
  try {
    return await key;
  } catch (error) {
    // The phone's protected storage may answer the next time.
    key = undefined;
    throw error;
  }
}

export const isSecret = (name: string): boolean => SECRET_KEYS.has(name);

export async function seal(text: string): Promise<string> {
  const nonce = protectedKey.randomBytes(NONCE_BYTES);
  const sealed = xchacha20poly1305(await theKey(), nonce).encrypt(utf8ToBytes(text));
  return MARK + bytesToHex(concatBytes(nonce, sealed));
}

/** Rejects when the value was changed or sealed with another installation's key. */
export async function unseal(stored: string): Promise<string> {
  if (!stored.startsWith(MARK)) return stored;
  const bytes = hexToBytes(stored.slice(MARK.length));
  const opened = xchacha20poly1305(await theKey(), bytes.slice(0, NONCE_BYTES)).decrypt(
    bytes.slice(NONCE_BYTES),
  );
  return new TextDecoder().decode(opened);
}
