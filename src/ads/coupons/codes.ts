// The codes with which a guest proves at the till that a coupon is theirs. Phone and server make them of the
// coupon's key and of the time, anew every half a minute: a photo of one is soon worth nothing.
import { hmac } from "@noble/hashes/hmac.js";
import { sha256 } from "@noble/hashes/sha2.js";
import { utf8ToBytes } from "@noble/hashes/utils.js";

export const WINDOW_MS = 30_000;

/** The number of the current window on the server's clock, which is `off` ahead of the phone's, and how much is left. */
export function curWindow(off = 0, nowMs = Date.now()): { w: number; leftMs: number } {
  const atMs = nowMs + off;
  const w = Math.floor(atMs / WINDOW_MS);
  return { w, leftMs: (w + 1) * WINDOW_MS - atMs };
}

const macOf = (k: string, message: string): Uint8Array => hmac(sha256, utf8ToBytes(k), utf8ToBytes(message));

const SIGNS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
const TAG_CHARS = 12;

/** The beginning of the bytes in base64url: six bits to a sign. */
function tagOf(bytes: Uint8Array): string {
  const signs = Array.from({ length: TAG_CHARS }, (_, n) => {
    const [byte, bit] = [Math.floor((n * 6) / 8), (n * 6) % 8];
    const two = ((bytes[byte] ?? 0) << 8) | (bytes[byte + 1] ?? 0);
    return SIGNS[(two >> (10 - bit)) & 63];
  });
  return signs.join("");
}

/** For the till's camera; `points`: the guest offers to pay a part with points. */
export function qrText(claimId: string, k: string, w: number, points: boolean): string {
  const message = `${claimId}.${w}.${points ? 1 : 0}`;
  return `QV1.${message}.${tagOf(macOf(k, message))}`;
}

/** Six digits to be read out. */
export function manualCode(k: string, w: number): string {
  const mac = macOf(k, `m.${w}`);
  const number = new DataView(mac.buffer, mac.byteOffset).getUint32(0);
  return String(number % 1_000_000).padStart(6, "0");
}
