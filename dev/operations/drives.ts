// The recorded drives, and what a phone's own geocoder would say of a place.
import { readdir, readFile } from "node:fs/promises";
import { join } from "node:path";
import { type Operations, Reply } from "../operation.ts";
import { adminAt, COUNTRY, type Lang, pointsNear, roadAt } from "../region/region.ts";

const DIR = join(import.meta.dirname, "..", "drives");

async function driveNames(): Promise<string[]> {
  const files = await readdir(DIR);
  return files.filter((file) => file.endsWith(".json")).map((file) => file.slice(0, -".json".length));
}

const langOf = (text: string | null): Lang => (text === "ru" || text === "th" ? text : "en");

export const drives = {
  "GET /drives/": async ({ rest }) => {
    const names = await driveNames();
    if (!rest) return names;
    if (!names.some((name) => rest === `${name}.json`)) return new Reply(404, { error: "not_found" });
    return new Reply(200, await readFile(join(DIR, rest), "utf8"));
  },
  "GET /dev-geo/reverse": ({ query }) => {
    const lat = Number(query.get("lat"));
    const lon = Number(query.get("lon"));
    const lang = langOf(query.get("lang"));
    const { province, district, locality } = adminAt(lat, lon);
    if (!province) return [];
    return [
      {
        name: pointsNear(lat, lon, 30)[0]?.name[lang] ?? null,
        street: roadAt(lat, lon)?.road.name[lang] || null,
        streetNumber: null,
        city: locality?.name[lang] ?? null,
        subregion: district?.name[lang] ?? null,
        region: province.name[lang],
        isoCountryCode: COUNTRY.code,
      },
    ];
  },
} satisfies Operations;
