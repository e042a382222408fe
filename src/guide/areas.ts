// Whether the driver comes into another town or district, and what is said of it.
import { alongCross } from "../core/here/geo";
import { inSpeech, t } from "../i18n/engine";
import type { NearbyPlace, NearbyReply } from "./api";
import { popSay, popSub, withKind } from "./wording";
import type { WorkflowItem } from "./workflow";

const PASSED_M = 100;

export type Admin = NonNullable<NearbyReply["admin"]>;

export interface AreaMemory {
  /** The latest names; empty until there are any. */
  readonly locality: string;
  readonly district: string;
  readonly province: string;
  /**
   * Towns and villages that were told, or among which the drive began: none of them is news again. Most towns
   * share their name with the district around them, so the districts are kept apart.
   */
  readonly saidTowns: ReadonlySet<string>;
  readonly saidDistricts: ReadonlySet<string>;
  /** When an area was told last. */
  readonly toldMs: number;
}

export const NOWHERE: AreaMemory = {
  locality: "",
  district: "",
  province: "",
  saidTowns: new Set(),
  saidDistricts: new Set(),
  toldMs: 0,
};

const withName = (names: ReadonlySet<string>, name = ""): ReadonlySet<string> =>
  name ? new Set([...names, name]) : names;

export const withTown = (memory: AreaMemory, name: string | undefined): AreaMemory => ({
  ...memory,
  saidTowns: withName(memory.saidTowns, name),
});

/** The driver is there now. */
export const withinArea = (memory: AreaMemory, { locality, district, province }: Admin): AreaMemory => ({
  ...memory,
  locality: locality || memory.locality,
  district: district || memory.district,
  province: province || memory.province,
});

/** The driver is there now and knows it. */
export const withArea = (memory: AreaMemory, admin: Admin): AreaMemory => ({
  ...withTown(withinArea(memory, admin), admin.locality),
  saidDistricts: withName(memory.saidDistricts, admin.district),
});

export const isKnownTown = (name: string, { locality, saidTowns }: AreaMemory): boolean =>
  name === locality || saidTowns.has(name);

export const areaName = ({ locality, district, province }: Admin): string =>
  locality || district || province || "";

export const isNewLocality = ({ locality }: Admin, memory: AreaMemory): boolean =>
  Boolean(locality) && !isKnownTown(locality ?? "", memory);

const isNewDistrict = ({ district }: Admin, memory: AreaMemory): boolean =>
  Boolean(district) && district !== memory.district && !memory.saidDistricts.has(district ?? "");

/** Inside a known town a change of district is no news. */
export const isNewArea = (admin: Admin, memory: AreaMemory): boolean =>
  isNewLocality(admin, memory) || (!admin.locality && isNewDistrict(admin, memory));

/** What else is known of the town where the driver is: among the places it stands for its middle. */
export const townOf = ({ admin, places }: NearbyReply): NearbyPlace | undefined =>
  admin?.locality ? places?.find(({ name }) => name === admin.locality) : undefined;

/** Nobody comes into a town whose middle lies behind them. */
export const isLeaving = (reply: NearbyReply, heading: number | null): boolean => {
  const middle = townOf(reply);
  if (heading === null || middle?.m === undefined || middle.bearing === undefined) return false;
  return alongCross(middle.m, middle.bearing, heading).along < -PASSED_M;
};

interface AreaWords {
  shown: string;
  spoken: string;
}

/** What is said of a new area, by the steps that the user wants; null for nothing. */
export function areaWords(
  reply: NearbyReply,
  before: AreaMemory,
  steps: readonly WorkflowItem[],
): AreaWords | null {
  const { admin = {} } = reply;
  const { locality = "", district = "", province = "", pop } = admin;
  const same = (text: string) => ({ shown: text, spoken: text });

  const wordsOf: Record<WorkflowItem["k"], () => AreaWords | null> = {
    place() {
      if (!isNewLocality(admin, before)) return null;
      const name = withKind(townOf(reply)?.kind, locality, true);
      const note = [t("note_entering", { name }), popSub(pop)].filter(Boolean).join(" · ");
      return { shown: note, spoken: inSpeech(() => t("say_entering", { name, pop: popSay(pop) })) };
    },
    district: () =>
      district && district !== locality && district !== before.district ? same(district) : null,
    province() {
      if (!province || province === district || province === before.province) return null;
      const text = () => t("say_in_province", { name: province });
      return { shown: text(), spoken: inSpeech(text) };
    },
    objects: () => null,
  };
  const parts = steps.flatMap(({ k, on }) => (on && wordsOf[k]()) || []);
  if (!parts.length) return null;
  const joined = (which: keyof AreaWords) => parts.map((part) => part[which]).join(", ");
  return { shown: joined("shown"), spoken: joined("spoken") };
}
