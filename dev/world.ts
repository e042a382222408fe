// What the stand-in server knows and is told. A scene is a named starting point for it.

export interface Account {
  id: string;
  /** "dev" is a guest, known by the device id alone. */
  kind: "dev" | "mail" | "line" | "google" | "sub";
  name: string;
  lastName: string;
  plan: "free" | "pro";
  kmTotal: number;
  pointsBalance: number;
  tripsCount: number;
  streakDays: number;
  owner: boolean;
  creatorMode: boolean;
  /** Set once the account is to be deleted. */
  deletedUntil: string | null;
}

export interface World {
  /** Accounts by sign-in ticket; guests by "dev:" and their device id. */
  accounts: Map<string, Account>;
  /** Usage events, crash records and feature marks as they came in. */
  telemetry: { events: Map<string, unknown>; crashes: unknown[]; features: string[] };
}

export function newAccount(id: string, fields: Partial<Account> = {}): Account {
  return {
    id,
    kind: "dev",
    name: "",
    lastName: "",
    plan: "free",
    kmTotal: 0,
    pointsBalance: 0,
    tripsCount: 0,
    streakDays: 0,
    owner: false,
    creatorMode: false,
    deletedUntil: null,
    ...fields,
  };
}

/** Tickets that exist from the start, so that a development build can sign in without a mailbox. */
const SCENES: Readonly<Record<string, (world: World) => void>> = {
  "": (world) => {
    world.accounts.set(
      "ticket-nok",
      newAccount("u-nok", {
        kind: "mail",
        name: "Нок",
        lastName: "Сришай",
        kmTotal: 1284.6,
        pointsBalance: 340,
        tripsCount: 57,
        streakDays: 4,
      }),
    );
  },
};

export function createWorld(scene = ""): World {
  const fill = SCENES[scene];
  if (!fill) throw new Error(`No such scene: ${scene}`);
  const world: World = {
    accounts: new Map(),
    telemetry: { events: new Map(), crashes: [], features: [] },
  };
  fill(world);
  return world;
}

/** Who sends a request: the ticket's account, or the guest that the device id names. */
export function accountOf(world: World, body: Readonly<Record<string, unknown>>): Account | null {
  const ticket = body["sessionToken"];
  if (typeof ticket === "string" && ticket) return world.accounts.get(ticket) ?? null;
  const deviceId = body["deviceId"];
  if (typeof deviceId !== "string" || !deviceId) return null;
  const key = `dev:${deviceId}`;
  const known = world.accounts.get(key);
  if (known) return known;
  const guest = newAccount(key);
  world.accounts.set(key, guest);
  return guest;
}
