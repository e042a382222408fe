// The faces of an account: other names under which its owner writes. Each has a ticket of its own.
import type {
  faceOpen,
  subaccountCreate,
  subaccountDelete,
  subaccountSwitch,
  subaccountsList,
} from "../../src/account/api.ts";
import { badRequest, type Call, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { type Account, accountBy, accountsOf, addAccount, newTicket, signedIn } from "../people/accounts.ts";
import { inWorld, type World } from "../world.ts";

/**
 * The most faces one owner may have at a time; deleting one makes room.
 */
const FACES = 10;
/**
 * Characters, counted after the spaces around the label are gone.
 */
const LABEL = 60;

/** What their owner called them. */
const labelsOf = inWorld(() => new Map<Account, string>());

/** Also those whose sign-ins have all expired. */
const facesOf = (world: World, master: Account): Account[] =>
  [...labelsOf(world).keys()].filter((one) => one.master === master);

/**
 * `master` is the owner and `now` the account that asks, either the owner or a face. The owner
 * stands apart from the faces, and the two ids at the end let the app mark which one is in use.
 */
function list(world: World, master: Account, now: Account): ReplyOf<typeof subaccountsList> {
  return {
    ok: true,
    subs: facesOf(world, master).map((face) => ({
      sub_uid: face.id,
      label: labelsOf(world).get(face),
      handle: face.handle,
      display_name: face.name,
      last_name: face.lastName,
      avatar_url: undefined,
    })),
    master: { display_name: master.name, last_name: master.lastName, avatar_url: undefined },
    current_uid: now.id,
    master_uid: master.id,
  };
}

/**
 * Makes a face and signs in to it at once, by answering with its ticket. The caller passes the
 * owner, never a face, so faces do not nest.
 */
function create({ world, body }: Call, master: Account): ReplyOf<typeof subaccountCreate> {
  const label = String(body["label"] ?? "").trim();
  // A label too long is refused, not cut, and one of spaces alone counts as missing.
  if (!label || label.length > LABEL) return { error: "bad_label" };
  if (facesOf(world, master).length >= FACES) return { error: "too_many" };
  // The first word becomes the name and the rest the last name: "Anna Old Market" gives "Anna" and
  // "Old Market". The label itself is kept whole.
  const [name = label, ...others] = label.split(/\s+/);
  const { account, ticket } = addAccount(world, { kind: "sub", name, lastName: others.join(" "), master });
  // This entry is what makes the account a face: facesOf reads these keys, so without it the new
  // account could be neither listed, switched to nor deleted.
  labelsOf(world).set(account, label);
  return { ok: true, token: ticket };
}

/** Only between the faces of one person. */
const owned = (world: World, master: Account, id: unknown): Account | null =>
  facesOf(world, master).find((face) => face.id === id) ?? null;

/**
 * Ends a face by taking away its tickets and its label. The owner has no label, so owned does not
 * find them and they cannot be deleted this way.
 */
function remove(world: World, master: Account, now: Account, id: unknown): ReplyOf<typeof subaccountDelete> {
  const face = owned(world, master, id);
  if (!face) return { error: "not_found" };
  // Deleting the face in use would also delete the ticket of this very request, so the caller has
  // to switch away first.
  if (face === now) return { error: "current" };
  const accounts = accountsOf(world);
  // A face may have several tickets, one more from each switch, and all must go. The loop runs
  // over a copy because it deletes from the map.
  for (const [ticket, account] of [...accounts]) if (account === face) accounts.delete(ticket);
  labelsOf(world).delete(face);
  return { ok: true };
}

export const faces = {
  "POST /svc/subaccounts": signedIn((call, account): object | Reply => {
    const { world, body } = call;
    // A request from a face counts as one from its owner, so every face can list, create and
    // switch just as the owner can.
    const master = account.master ?? account;
    switch (body["action"]) {
      case "list":
        return list(world, master, account);
      case "create":
        return create(call, master);
      case "switch": {
        // No target means back to the owner, who is not among the faces and so could not be found
        // by owned.
        const face = body["target"] === undefined ? master : owned(world, master, body["target"]);
        const done: ReplyOf<typeof subaccountSwitch> = face
          ? { ok: true, token: newTicket(world, face) }
          : { error: "not_found" };
        return done;
      }
      case "delete":
        return remove(world, master, account, body["target"]);
      default:
        return badRequest("bad_action");
    }
  }),
  /** `trovik://join-face?t=` and the id of a face asks its owner to answer as that face. */
  "POST /svc/face-open": signedIn(({ world, body }, account): ReplyOf<typeof faceOpen> => {
    const face = accountBy(world, "id", body["t"]);
    // Both sides are traced to their owner before they are compared, so the id may be that of a
    // sister face or of the owner. Anyone else's id looks like an unknown one.
    if (!face || (face.master ?? face) !== (account.master ?? account)) return { error: "not_found" };
    const { id, name, lastName, handle } = face;
    // Describes the face without a ticket; `already` tells the app that no switch is needed.
    return {
      ok: true,
      sub_uid: id,
      display_name: name,
      last_name: lastName,
      handle,
      already: face === account,
      thread_id: undefined,
    };
  }),
} satisfies Operations;
