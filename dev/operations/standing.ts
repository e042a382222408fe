// What people may do in the app, by how far they drove, and what their points unlock for a while.
import type { Capability, spend, standing as standingNow } from "../../src/account/api.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { type Account, identified, signedIn } from "../people/accounts.ts";
import { langOf } from "../query.ts";
import { tri } from "../region/wordings.ts";
import { inWorld, type World } from "../world.ts";

/**
 * Must start at 0 and rise by `km`, because the step reached is the last one whose `km` fits: 250
 * km gives index 1. The indexes are also what `step` in CAPS refers to, so a step put in between
 * shifts the capabilities.
 */
const STEPS = [
  { km: 0, name: tri("Новичок|Newcomer|มือใหม่") },
  { km: 100, name: tri("Попутчик|Companion|เพื่อนร่วมทาง") },
  { km: 1000, name: tri("Знаток дорог|Road expert|เจ้าถนน") },
  { km: 10_000, name: tri("Легенда|Legend|ตำนาน") },
];

/**
 * `name` and `gives` hold all languages in one string, divided by "|". `tri` splits them when the
 * reply is built.
 */
interface Cap {
  /**
   * Also what `/svc/spend` receives as `feature`, and a part of the key under which an unlock is
   * kept.
   */
  key: string;
  group: keyof typeof GROUPS;
  name: string;
  gives: string;
  /** Opens with this step. */
  step: number;
  /**
   * Without a price the capability cannot be bought, only reached by driving.
   */
  price?: { points: number; hours: number };
  /**
   * Stays closed for everybody. Whoever is signed in and has reached the step sees it as `earned`.
   */
  soon?: true;
  /**
   * Kilometres do not open it: `open` stays false even at its step.
   */
  manual?: true;
}

const GROUPS = {
  places: tri("Места|Places|สถานที่"),
  ration: tri("Сколько в день|How much a day|ใช้ได้ต่อวัน"),
  voice: tri("Голос|Voice|เสียง"),
};

const CAPS: readonly Cap[] = [
  {
    key: "reviews",
    group: "places",
    name: "Писать о местах|Write about places|เขียนถึงสถานที่",
    gives: "Отзывы под своим именем|Reviews under your name|รีวิวในชื่อของคุณ",
    step: 1,
  },
  {
    key: "place_cards",
    group: "places",
    name: "Править карточки|Edit place cards|แก้ไขข้อมูลสถานที่",
    gives: "Часы работы, фото, категории|Opening hours, photos, categories|เวลาเปิด รูป หมวด",
    step: 2,
  },
  {
    key: "curator",
    group: "places",
    name: "Куратор района|District curator|ผู้ดูแลพื้นที่",
    gives: "Проверка новых мест|Checks new places|ตรวจสถานที่ใหม่",
    step: 3,
    manual: true,
  },
  {
    key: "more_routes",
    group: "ration",
    name: "Больше маршрутов|More routes|เส้นทางเพิ่ม",
    gives: "До 100 в день|Up to 100 a day|สูงสุด 100 ต่อวัน",
    step: 2,
    price: { points: 40, hours: 24 },
  },
  {
    key: "premium_voice",
    group: "voice",
    name: "Премиум-голос|Premium voice|เสียงพรีเมียม",
    gives: "Живая речь в поездке|A lively voice on the road|เสียงพูดเป็นธรรมชาติ",
    step: 3,
    price: { points: 120, hours: 72 },
  },
  {
    key: "own_stories",
    group: "voice",
    name: "Свои истории|Stories of your own|เรื่องเล่าของคุณ",
    gives: "Их услышат другие водители|Other drivers hear them|คนขับคนอื่นจะได้ฟัง",
    step: 2,
    soon: true,
  },
];

/** When what was unlocked ends, by account and capability. */
const unlockedOf = inWorld(() => new Map<string, number>());
/**
 * No entry counts as an end at 0, which is long past. At the very moment of the end it is closed
 * again.
 */
const isUnlocked = (world: World, { id }: Account, key: string): boolean =>
  (unlockedOf(world).get(`${id} ${key}`) ?? 0) > world.nowMs();

export const standing = {
  "POST /svc/standing": identified(({ world, query }, account): ReplyOf<typeof standingNow> => {
    const lang = langOf(query.get("lang"));
    // An account of a mere device sees the whole list, but nothing in it is open, whatever it
    // drove.
    const real = account.kind !== "dev";
    const { kmTotal, pointsBalance } = account;
    const reached = STEPS.findLastIndex(({ km }) => km <= kmTotal);
    // Rounded up, so that 999.2 km of 1000 still shows 1 km left and not 0. A step already passed
    // gives 0.
    const missing = (step: number) => ({
      manual: undefined,
      login: !real,
      km: Math.max(0, Math.ceil((STEPS[step]?.km ?? 0) - kmTotal)),
      rep: undefined,
    });
    // Undefined on the last step, and then the reply has no next one.
    const next = STEPS[reached + 1];
    // A capability opens by its step or by an unlock that still runs, but `soon`, `manual` or a
    // missing sign-in outweighs both. `afford` compares only the balance with the price.
    return {
      points: pointsBalance,
      real,
      stepName: STEPS[reached]?.name[lang],
      next: next && { name: next.name[lang], left: missing(reached + 1) },
      caps: CAPS.map(
        ({ key, group, name, gives, step, price, soon = false, manual = false }): Capability => ({
          key,
          group,
          groupName: GROUPS[group][lang],
          name: tri(name)[lang],
          gives: tri(gives)[lang],
          soon,
          earned: soon && real && reached >= step,
          open: !soon && !manual && real && (reached >= step || isUnlocked(world, account, key)),
          price: price && { ...price, afford: pointsBalance >= price.points },
          left: { ...missing(step), manual },
          stepName: STEPS[step]?.name[lang],
        }),
      ),
    };
  }),
  /** Whoever asks twice pays once. */
  "POST /svc/spend": signedIn(({ world, body }, account): ReplyOf<typeof spend> => {
    const cap = CAPS.find(({ key }) => key === body["feature"]);
    // An unknown feature and one without a price get the same answer.
    if (!cap?.price) return { error: "not_for_sale" };
    // Comes before the balance is checked, so asking again works even with no points left. It does
    // not prolong the unlock either.
    if (isUnlocked(world, account, cap.key)) return {};
    if (account.pointsBalance < cap.price.points) return { error: "too_few_points" };
    account.pointsBalance -= cap.price.points;
    // Hours become milliseconds: 24 hours add 86,400,000 to the current time.
    unlockedOf(world).set(`${account.id} ${cap.key}`, world.nowMs() + cap.price.hours * 3600_000);
    return {};
  }),
} satisfies Operations;
