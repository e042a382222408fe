// Signing in by a code from a letter, by the other service and by another device's code. Letters lie in a mailbox
// for whoever tries the app: `/dev/mail`.
import { randomInt } from "node:crypto";
import type { emailCode, emailVerify, lineVerify, linkClaim, linkCode } from "../../src/account/api.ts";
import { badRequest, type Call, type Operations, Reply, type ReplyOf } from "../operation.ts";
import {
  type Account,
  accountBy,
  accountsOf,
  addAccount,
  identified,
  isDeleted,
  newTicket,
  takeOne,
} from "../people/accounts.ts";
import { inWorld } from "../world.ts";
import { joinGuest } from "./identity.ts";

const MIN_MS = 60_000;
const CODE_MS = 15 * MIN_MS;
const TRIES = 5;

interface Letter {
  to: string;
  lang: string;
  code: string;
  atMs: number;
}

const lettersOf = inWorld((): Letter[] => []);
/** By address, the last code, and whom it let in. */
const codesOf = inWorld(
  () => new Map<string, Letter & { tries: number; used?: { by: unknown; token: string } }>(),
);
/** By what the person signs in with: "mail:" and the address, "line:" and the id there. */
const ownersOf = inWorld(() => new Map<string, Account>());

/** Everybody in the region reads mail under their handle. */
const MAIL_HOST = "@trovik.example";
const ownerOf = ({ world }: Pick<Call, "world">, key: string): Account | null =>
  ownersOf(world).get(key) ??
  (key.endsWith(MAIL_HOST) ? accountBy(world, "handle", key.slice("mail:".length, -MAIL_HOST.length)) : null);

/** A new account where there is none, or none any more. */
function signIn(call: Call, key: string, kind: "mail" | "line"): string {
  const known = ownerOf(call, key);
  if (known && (!known.deletedUntil || isDeleted(call, known))) return newTicket(call.world, known);
  const { account, ticket } = addAccount(call.world, { kind });
  ownersOf(call.world).set(key, account);
  return ticket;
}

const digits = (): string => String(randomInt(1_000_000)).padStart(6, "0");

const SIGNS = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
/** Codes of devices that want to join an account. */
const linksOf = inWorld(() => new Map<string, { device: string; atMs: number; isUsed: boolean }>());

const ADDRESS = /^[a-z0-9._%+-]+@[a-z0-9-]+(\.[a-z0-9-]+)+$/;
const addressIn = ({ body }: Call): string => String(body["email"] ?? "").toLowerCase();

export const signingIn = {
  "POST /svc/email-code": (call): ReplyOf<typeof emailCode> => {
    const { world, body } = call;
    const to = addressIn(call);
    if (!ADDRESS.test(to)) return { error: "bad_email" };
    const last = codesOf(world).get(to);
    if (last && world.nowMs() - last.atMs < MIN_MS) return { throttled: true };
    const letter = { to, lang: String(body["lang"] ?? ""), code: digits(), atMs: world.nowMs() };
    codesOf(world).set(to, { ...letter, tries: 0 });
    // Nobody learns from the answer whose address it is, and whether it was deleted.
    const owner = ownerOf(call, `mail:${to}`);
    if (!owner || !isDeleted(call, owner)) lettersOf(world).push(letter);
    return { ok: true };
  },
  "POST /svc/email-verify": (call): ReplyOf<typeof emailVerify> => {
    const { world, body } = call;
    const to = addressIn(call);
    const sent = codesOf(world).get(to);
    if (!sent || world.nowMs() - sent.atMs > CODE_MS) return { error: "expired" };
    const { code, client_id: by } = body;
    if (sent.used) {
      // Whom it let in may not have heard of it.
      const isSame = code === sent.code && by && by === sent.used.by;
      return isSame ? { ok: true, token: sent.used.token } : { error: "expired" };
    }
    if (sent.tries >= TRIES) return { error: "too_many" };
    sent.tries++;
    if (code !== sent.code) return { error: "bad_code" };
    const token = signIn(call, `mail:${to}`, "mail");
    sent.used = { by, token };
    return { ok: true, token };
  },
  "POST /svc/line-verify": (call): ReplyOf<typeof lineVerify> | Reply => {
    const [, person] = /^id:(.+)$/.exec(String(call.body["lineIdToken"])) ?? [];
    if (!person) return badRequest("bad_token");
    return { ok: true, token: signIn(call, `line:${person}`, "line") };
  },
  "POST /svc/link-code": ({ world, body }): ReplyOf<typeof linkCode> | Reply => {
    const device = String(body["deviceId"] ?? "");
    if (!device) return badRequest("no_device");
    const code = Array.from({ length: 6 }, () => SIGNS[randomInt(SIGNS.length)]).join("");
    linksOf(world).set(code, { device, atMs: world.nowMs(), isUsed: false });
    return { code };
  },
  "POST /svc/link-claim": identified((call, account): ReplyOf<typeof linkClaim> => {
    const { world, body } = call;
    if (account.kind === "dev") return { error: "login_required" };
    if (!takeOne(world, account, "link-claim", 20, CODE_MS)) return { error: "too_many" };
    const link = linksOf(world).get(String(body["code"]));
    if (!link) return { error: "bad_code" };
    if (link.isUsed) return { error: "used" };
    if (world.nowMs() - link.atMs > CODE_MS) return { error: "expired" };
    if (link.device === body["deviceId"]) return { error: "same_device" };
    link.isUsed = true;
    const guest = accountsOf(world).get(`dev:${link.device}`);
    if (guest) joinGuest(world, guest, account);
    return { ok: true };
  }),
  "GET /dev/mail": ({ world, headers }) => {
    const letters = lettersOf(world).toReversed();
    if (!headers.accept?.includes("text/html")) return letters;
    const rows = letters.map(
      ({ to, code, atMs }) => `<li>${new Date(atMs).toLocaleTimeString()} to ${to}: <b>${code}</b></li>`,
    );
    return new Reply(
      200,
      `<!doctype html><title>Mail</title><ul>${rows.join("") || "No letters"}</ul>`,
      "text/html; charset=utf-8",
    );
  },
} satisfies Operations;
