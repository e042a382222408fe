// The key with which secrets are encrypted before they reach the phone's key-value store: made once per installation,
// and kept in the phone's protected storage. One that nobody can ever read again gets a successor: what was encrypted
// with it is lost, but whoever signs in from then on stays signed in.
import { bytesToHex, hexToBytes } from "@noble/hashes/utils.js";
import { protectedStorage } from "../../platform/protectedStorage";

const NAME = "trovik.secrets";
const TRIAL = "trovik.trial";
const KEY_BYTES = 32;

function keyIn(text: string | null): Uint8Array | null {
  return text && new RegExp(`^[0-9a-f]{${2 * KEY_BYTES}}$`).test(text) ? hexToBytes(text) : null;
}

/** Rejects when the protected storage gives back nothing at all, not even what it has just been given. */
async function tryStorage(): Promise<void> {
  const text = bytesToHex(protectedStorage.randomBytes(8));
  await protectedStorage.setItem(TRIAL, text);
  if ((await protectedStorage.getItem(TRIAL)) !== text)
    throw new Error("The protected storage keeps nothing");
}

/** Null when there is none that could be used. Rejects when the protected storage fails, which may pass. */
async function keptKey(): Promise<Uint8Array | null> {
  try {
    return keyIn(await protectedStorage.getItem(NAME));
  } catch {
    await tryStorage();
  }
  // It works: if the key alone still cannot be opened, it never will be.
  return protectedStorage.getItem(NAME).then(keyIn, () => null);
}

export async function readKey(): Promise<Uint8Array> {
  const kept = await keptKey();
  if (kept) return kept;
  const fresh = protectedStorage.randomBytes(KEY_BYTES);
  await protectedStorage.setItem(NAME, bytesToHex(fresh));
  return fresh;
}
