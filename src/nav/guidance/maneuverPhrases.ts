// What is said of a maneuver: how far, what to do, onto which road.
import { type TextKey, t } from "../../i18n/engine";
import type { Maneuver } from "../routeState";

/** Only roads that drivers know by name are worth saying. */
const MAJOR_ROAD_WORDS = [
  "sukhumvit",
  "rama",
  "phahonyothin",
  "phetkasem",
  "thepkasattri",
  "vibhavadi",
  "ratchadaphisek",
  "ratchadamri",
  "silom",
  "sathon",
  "chaeng watthana",
  "ram inthra",
  "srinagarindra",
  "bang na",
  "kanchanaphisek",
  "mittraphap",
  "charoen krung",
  "ngamwongwan",
  "lat phrao",
  "patak",
  "chao fa",
];
const ROAD_SUFFIXES = [" road", " rd", " highway", " hwy", " avenue", " ave", " street", " expressway"];
const STAYING = ["continue", "new name", "notification"];
const EXITS_NAMED = 6;

const wordsOf = ({ type, mod }: Maneuver): { type: string; mod: string } => ({
  type: type.toLowerCase(),
  mod: (mod ?? "").toLowerCase(),
});

export function manDistWord(distM: number): string {
  if (distM >= 900) return t("man_dist_km_one");
  return t("man_dist_m", { n: Math.max(100, Math.round(distM / 100) * 100) });
}

export function isRoundabout(maneuver: Maneuver): boolean {
  const { type } = wordsOf(maneuver);
  return type.includes("roundabout") || type === "rotary";
}

const TURNS = [
  ["uturn", "man_uturn"],
  ["sharp left", "man_sharp_left"],
  ["sharp right", "man_sharp_right"],
  ["slight left", "man_keep_left"],
  ["slight right", "man_keep_right"],
  ["left", "man_turn_left"],
  ["right", "man_turn_right"],
] as const;

function commandKey(maneuver: Maneuver): TextKey | undefined {
  const { type, mod } = wordsOf(maneuver);
  const side = (["left", "right"] as const).find((one) => mod.includes(one));
  switch (type) {
    case "arrive":
      return side ? `man_arrive_${side}` : "man_arrive";
    case "fork":
      return side && `man_fork_${side}`;
    case "merge":
      return "man_merge";
    case "on ramp":
      return `man_ramp_${side ?? "right"}`;
    case "off ramp":
      return `man_exit_${side ?? "right"}`;
  }
  const turn = TURNS.find(([word]) => mod.includes(word))?.[1];
  return turn ?? (STAYING.includes(type) ? "man_continue" : undefined);
}

/** What to do; null when the maneuver has no words of ours. */
export function manCmd(maneuver: Maneuver): string | null {
  if (isRoundabout(maneuver) && !wordsOf(maneuver).type.includes("exit")) {
    const exit = Number(maneuver.exit);
    return exit >= 1 && exit <= EXITS_NAMED
      ? t("man_roundabout_exit", { n: t(`man_ord_${exit}`) })
      : t("man_roundabout");
  }
  const key = commandKey(maneuver);
  return key ? t(key) : null;
}

/** Signs show a country's own number; that of a network across borders stands in only where there is none. */
const isAcrossBorders = (number: string): boolean => number.toUpperCase().startsWith("AH");

/** Of a road with several numbers, such as "AH2;4", the one on the signs. */
export function roadNumber({ ref = "" }: Maneuver): string | undefined {
  const numbers = ref
    .split(";")
    .map((number) => number.trim())
    .filter(Boolean);
  return numbers.find((one) => !isAcrossBorders(one)) ?? numbers[0];
}

/** The road to take, by its number, else by a name that drivers know. */
export function manRoad(maneuver: Maneuver): string | null {
  const { type } = wordsOf(maneuver);
  if (type === "arrive") return null;
  const along = type === "merge" || STAYING.includes(type);
  const { name = "" } = maneuver;
  const ref = roadNumber(maneuver);
  if (ref) return t(along ? "man_on_route" : "man_onto_route", { ref });
  const lower = name.toLowerCase();
  if (along || !MAJOR_ROAD_WORDS.some((word) => lower.includes(word))) return null;
  const suffix = ROAD_SUFFIXES.find((one) => lower.endsWith(one) && lower.length > one.length) ?? "";
  return t("man_onto_name", { name: name.slice(0, name.length - suffix.length).trim() });
}
