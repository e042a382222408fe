// Whose something is, in a word that tells nobody who that is. For what is done now and sent later.
import { sha256 } from "@noble/hashes/sha2.js";
import { bytesToHex, utf8ToBytes } from "@noble/hashes/utils.js";
import { KEYS } from "../config";
import { peek } from "../kept/storage";

const TAG_CHARS = 16;
const tags = new Map<string, string>();

/** The same for the same sign-in on the same phone, in both script contexts. A guest has no ticket. */
export function tagOf(device: string, ticket: string): string {
  const who = `${device} ${ticket}`;
  const tag = tags.get(who) ?? bytesToHex(sha256(utf8ToBytes(who))).slice(0, TAG_CHARS);
  tags.set(who, tag);
  return tag;
}

/** Of who uses the app now, as far as this context has read the store; empty before that. */
export function tagNow(): string {
  const device = peek(KEYS.deviceId);
  return device ? tagOf(device, peek(KEYS.ticket) ?? "") : "";
}

/** Whether it is of who uses the app now, or from before they signed in on this phone. */
export const isMine = (tag = ""): boolean =>
  !tag || tag === tagNow() || tag === tagOf(peek(KEYS.deviceId) ?? "", "");

/** A trip's id without that of the device, with which it begins. */
export const tripAlone = (trip: string): string => trip.slice(trip.lastIndexOf("-") + 1);
