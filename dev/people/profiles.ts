// What people say of themselves beyond their name, and who may read it.

import { inWorld, type World } from "../world.ts";
import { type Account, accountBy } from "./accounts.ts";

export type Fields = Record<string, { value: string; vis: number }>;

export interface Profile {
  fields: Fields;
  badges: readonly string[];
  /** When the name was last changed; 0 for never. */
  namedMs: number;
}

const profilesOf = inWorld((world) => {
  const of = (handle: string) => accountBy(world, "handle", handle)?.id ?? "";
  return new Map<string, Profile>([
    [
      of("nok"),
      {
        namedMs: 0,
        badges: ["roadtripper", "open_offers"],
        fields: {
          city: { value: "หาดมุก", vis: 3 },
          languages: { value: "ไทย, English", vis: 2 },
          contact_phone: { value: "+66 81 555 0100", vis: 0 },
        },
      },
    ],
  ]);
});

export function profileOf(world: World, { id }: Pick<Account, "id">): Profile {
  const its = profilesOf(world).get(id) ?? { fields: {}, badges: [], namedMs: 0 };
  profilesOf(world).set(id, its);
  return its;
}

/** What somebody at this level may read: 2 for who uses the app, 3 for anybody. */
export const readableFields = (world: World, who: Pick<Account, "id">, level: 2 | 3): Fields =>
  Object.fromEntries(
    Object.entries(profileOf(world, who).fields).filter(([, { value, vis }]) => value && vis >= level),
  );
