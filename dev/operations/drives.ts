// The recorded drives, and what a phone's own geocoder would say of a place.
import { readdir, readFile } from "node:fs/promises";
import { join } from "node:path";
import type { Address } from "../../src/platform/location.types.ts";
import type { Drive } from "../drives/drive.ts";
import { type Operations, Reply } from "../operation.ts";
import { pointsOf } from "../places/points.ts";
import { langOf } from "../query.ts";
import { adminAt, COUNTRY, roadAt } from "../region/region.ts";

const DIR = join(import.meta.dirname, "..", "drives");

/**
 * The folder is read at each request, so a recording added while the server runs is found without
 * a restart.
 */
async function driveFiles(): Promise<string[]> {
  return (await readdir(DIR)).filter((file) => file.endsWith(".json"));
}

const read = (file: string): Promise<string> => readFile(join(DIR, file), "utf8");

export const drives = {
  "GET /drives/": async ({ rest }) => {
    const files = await driveFiles();
    // The name must equal one of the listed files before anything is read, so a path such as
    // "../x.json" matches none and gets the 404 below.
    if (files.includes(rest)) return new Reply(200, await read(rest));
    if (rest) return new Reply(404, { error: "not_found" });
    // An empty rest asks for the list. Each file is read and parsed in full, though just its id
    // and name go out.
    const all = await Promise.all(files.map(async (file) => JSON.parse(await read(file)) as Drive));
    return all.map(({ id, name }) => ({ id, name }));
  },
  "GET /dev-geo/reverse": ({ world, query }): Address[] => {
    // Number(null) is 0, so a missing coordinate is looked up as 0.
    const lat = Number(query.get("lat"));
    const lon = Number(query.get("lon"));
    const lang = langOf(query.get("lang"));
    const { province, district, locality } = adminAt(lat, lon);
    // Outside every province there is no address at all, hence an empty list. Inside one, the
    // smaller units may be missing and are then null.
    if (!province) return [];
    return [
      {
        name: pointsOf(world).near(lat, lon, 30)[0]?.name[lang] ?? null,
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
