// People who look for work, and what employers may read of them.
import type { Resume } from "../../src/business/api.ts";
import { chance } from "../region/make/chance.ts";
import * as region from "../region/region.ts";
import { inWorld, type World } from "../world.ts";
import { type Account, accountBy } from "./accounts.ts";
import { profileOf, readableFields } from "./profiles.ts";

export interface Seeker {
  /** An account's id. Whoever knows it knows who they are. */
  account: string;
  /** That of the anonymous profile, which leads nowhere else. */
  ghostId: string;
  /**
   * Empty for somebody who first came in through keepResume, which takes no skills.
   */
  skills: readonly string[];
  resume: Resume;
}

/** handle; thousands of baht a month; skills; experience; education. */
const RESUMES = `
golf_taxi; 22; Минивэн, English; Driver for a hotel, then my own taxi for nine years.; Driving school
tum_cook; 20; Som tam, Wok; แม่ครัวร้านอาหารทะเลสิบสองปี;
bank_codes; 45; Python, TypeScript; Web shops and booking systems, six years, mostly remote.; Computer science, Bangkok
maxim_bikes; 18; Ремонт мотоциклов; Три года в прокате байков: ремонт, выдача, разговоры.; Автомеханический колледж
irina_yoga; 0; Йога, English; Веду занятия на пирсе и в двух отелях.;
virot_lens; 25; Photography, Drone; ช่างภาพงานแต่งงานและรีสอร์ต; ศิลปกรรม
chuai_guide; 19; English, Русский; Guide to the waterfalls since they were discovered by tourists.; Forest guide licence
nit_tailor; 16; ตัดเย็บ; ;
lena_vet; 35; Ветеринар; Клиника в Хабаровске, потом приют для собак здесь.; Ветеринарная академия
kate_on_wheels; 0; Доставка; Курьер на мотоцикле, знаю все переулки.;
`;

/**
 * Accounts are the keys, so each has one entry, and seekers lists them in the order in which they
 * were first kept. newGhost is a const declared further down: this callback must not run before
 * the module has loaded.
 */
const seekersOf = inWorld((world) => {
  const all = new Map<string, Seeker>();
  const keep = (account: string | undefined, skills: readonly string[], resume: Resume) => {
    // A handle without an account is passed over silently, so a misspelt one in RESUMES just makes
    // the list shorter.
    if (account) all.set(account, { account, ghostId: newGhost(), skills, resume });
  };
  for (const line of RESUMES.trim().split("\n")) {
    // A semicolon inside a text would push the rest into the next field. The one at the end of a
    // line matters: it makes education an empty text, where without it there would be undefined.
    const [handle, thousands, skills = "", experience, education] = line
      .split(";")
      .map((part) => part.trim());
    // "Som tam, Wok" gives two skills, since the cut is at comma and space together; filter drops
    // the empty text that no skills would leave. The salary 22 becomes 22000 baht.
    keep(accountBy(world, "handle", handle)?.id, skills.split(", ").filter(Boolean), {
      experience,
      education,
      minSalary: Number(thousands) * 1000,
      jobSearchActive: true,
      stealthRules: { hideIdentity: true },
    });
  }
  keep(accountBy(world, "handle", "nok")?.id, ["D1"], {
    experience: "Six years on coast roads, by day and by night.",
    education: "",
    minSalary: 24_000,
    jobSearchActive: true,
    stealthRules: { hideIdentity: true },
  });
  return all;
});

/**
 * Random rather than made from the account, so the id can't be worked out from whose it is.
 */
const newGhost = (): string => `anon-${crypto.randomUUID().slice(0, 8)}`;

/** Who looks for work now. */
export const seekers = (world: World): Seeker[] =>
  [...seekersOf(world).values()].filter(({ resume }) => resume.jobSearchActive);

/**
 * Also finds the resume of somebody who has stopped looking, whom seekers leaves out.
 */
export const resumeOf = (world: World, account: string): Resume | undefined =>
  seekersOf(world).get(account)?.resume;

export function keepResume(world: World, { id }: Account, resume: Resume): void {
  const all = seekersOf(world);
  // The order decides: an entry already there overrides the new ghost id and the empty skills, and
  // the resume given overrides the old one. So an anonymous profile keeps its id through every
  // edit.
  all.set(id, { account: id, ghostId: newGhost(), skills: [], ...all.get(id), resume });
}

/**
 * One object shared by all without a known place, so it is for reading, not for changing.
 */
const NOWHERE: region.Names = { ru: "", en: "", th: "" };

/** Where somebody lives. */
export const cityOf = (account: Account | null): region.Names => {
  const person = region.people().find(({ handle }) => handle === account?.handle);
  return region.placeById(person?.placeId ?? "")?.name ?? NOWHERE;
};

/** What opens when two sides agree: what their profile lets others read, and something drawn where it never said. */
export function contactsOf(world: World, { handle, id }: Account) {
  const drawn = {
    phone: `+66 81 555 ${chance(`phone of ${id}`).int(1000, 9999)}`,
    line: handle || undefined,
    email: handle ? `${handle}@trovik.example` : undefined,
  };
  const { fields } = profileOf(world, { id });
  const readable = readableFields(world, { id }, 2);
  const its = (channel: keyof typeof drawn) => {
    const key = `contact_${channel}`;
    // Asks the unfiltered fields first, to tell hidden from never said. The phone of nok has vis
    // 0, below 2, so it comes out undefined and no drawn number takes its place; line was never
    // said, so it is the handle.
    return key in fields ? readable[key]?.value : drawn[channel];
  };
  return { phone: its("phone"), line: its("line"), email: its("email") };
}
