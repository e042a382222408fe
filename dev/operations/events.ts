// Events that people announced at places of the region.
import type { eventsBox } from "../../src/places/events/api.ts";
import { badRequest, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { boxOf } from "../query.ts";
import * as region from "../region/region.ts";
import { Spots } from "../region/spots.ts";
import { inWorld } from "../world.ts";

type Event = {
  id: string;
  poiId: string;
  lat: number;
  lon: number;
  kind: string;
  title: string;
  startsAt: number;
  endsAt: number;
  tz: string;
  lang: region.Lang;
};

/** What, where, in how many hours and how long, as its author wrote it. */
const ANNOUNCED: readonly (readonly [
  kind: string,
  poiId: string,
  lang: region.Lang,
  title: string,
  inHours: number,
  hours: number,
])[] = [
  ["meetup", "two-moons-bay", "ru", "Закат с гитарой", 6, 3],
  ["fair", "night-of-kites", "th", "ตลาดนัดว่าวกลางคืน", 26, 5],
  ["sport", "bat-park", "en", "Morning run around the park", 14, 1],
  ["lecture", "museum-of-nets", "en", "How nets were dyed with bark", 50, 2],
  ["breakfast", "mother-of-pearl-shore", "ru", "Завтрак для тех, у кого здесь дело", 38, 2],
  ["party", "singing-sand", "th", "ดนตรีริมหาด", 32, 4],
  ["other", "four-hundred-pines", "en", "Beach clean-up, gloves provided", 62, 3],
];

const HOUR_MS = 3600_000;

export const eventsOf = inWorld(() => {
  const hour = Math.ceil(Date.now() / HOUR_MS) * HOUR_MS;
  return new Spots(
    ANNOUNCED.map(([kind, poiId, lang, title, inHours, hours], i): Event => {
      const point = region.pointById(poiId);
      if (!point) throw new Error(`There is no ${poiId}`);
      const startsAt = hour + inHours * HOUR_MS;
      const { lat, lon } = point;
      return {
        id: `event:${i}`,
        poiId,
        lat,
        lon,
        kind,
        title,
        startsAt,
        endsAt: startsAt + hours * HOUR_MS,
        tz: "Asia/Bangkok",
        lang,
      };
    }),
  );
});

export const events = {
  "GET /events-box": ({ world, query }): ReplyOf<typeof eventsBox> | Reply => {
    const box = boxOf(query);
    return box ? { items: eventsOf(world).in(box) } : badRequest("bad_box");
  },
} satisfies Operations;
