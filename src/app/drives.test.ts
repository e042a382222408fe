// What the driver hears on each recorded drive. The lists beside this file are meant to be read: whoever
// changes a rule or a text of the voice looks at what becomes of them (vitest -u writes them anew).
import { readFileSync } from "node:fs";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { drive as driveRoads } from "../../dev/drives/car.ts";
import type { Drive, Fix } from "../../dev/drives/drive.ts";
import { chance } from "../../dev/region/make/chance.ts";
import { type Place, placeById } from "../../dev/region/region.ts";
import { createServer, newPhone, runProgram, START_MS } from "../../dev/testing/phone.ts";
import { haversine } from "../core/here/geo";
import type { Lang } from "../core/language";
import { thenFixes } from "../nav/testing/simulation";
import { webStorage } from "../platform/browser/webStorage";

const SHOWN_CHARS = 100;

const recorded = (name: string): Drive =>
  JSON.parse(readFileSync(new URL(`../../dev/drives/${name}.json`, import.meta.url), "utf8"));

/**
 * Adds up the way from position to position and stops at the first one later than `ms`, so the
 * rows must be in order of time. Nothing is interpolated: with positions at 1 s and 2 s, 1500 ms
 * counts the way up to the one at 1 s.
 */
function kmAt({ rows }: Pick<Drive, "rows">, ms: number): number {
  let sum = 0;
  for (const [i, [t, lat, lon]] of rows.entries()) {
    const before = rows[i - 1];
    if (t > ms) break;
    if (before) sum += haversine(before[1], before[2], lat, lon) / 1000;
  }
  return sum;
}

/**
 * Rounds down, so that 59.9 seconds stay "59" and don't become "60".
 */
const two = (n: number): string => String(Math.floor(n)).padStart(2, "0");

/** One line for each sentence: the time and the kilometre at which it begins. */
async function listen(
  drive: Pick<Drive, "rows" | "destination">,
  lang: Lang,
  mode: string,
  hasMap = false,
): Promise<string[]> {
  // Of the run before.
  vi.clearAllTimers();
  // The order counts: language and mode must lie in the new phone's storage before the program
  // starts and initLang runs.
  newPhone();
  webStorage().setItem("kv:qv_lang", lang);
  webStorage().setItem("kv:qv_mode", mode);
  createServer();
  const program = await runProgram();
  // Imported here because imports at the head of the file would load these modules before the
  // phone and its storage are ready.
  const { wire } = await import("./wiring");
  const { initLang } = await import("../core/language");
  const guide = await import("../guide/narrator");
  const { setDest } = await import("../nav/route/destination");
  const { phoneLog } = await import("../platform/browser/phone");
  const map = await import("../map/userPosition");
  wire();
  await program.open();
  await initLang();
  // It hears every second, and the trip with it.
  if (hasMap) map.start(false);
  await program.drive.play(drive);
  // The zero of the list. The clock is a fake one, so between here and the first timer no time
  // passes unnoticed.
  const startMs = Date.now();
  const stories: string[] = [];
  // Listens before the guide starts, so that the first story isn't missed. The texts gathered here
  // are what keeps the pieces of a story out of the list below.
  guide.onState(({ cards: [newest] }) => {
    if (newest?.kind === "story") stories.push(newest.note);
  });
  await program.trip.startTrip("center_btn");
  guide.start();
  const { destination, rows } = drive;
  const [, lat = 0, lon = 0] = rows[0] ?? [];
  if (destination) void setDest({ ...destination, name: destination.name[lang] }, { lat, lon }, "search");
  // Ten seconds more than the last position leave time for what is said at the end. The async form
  // lets promises settle between the timers, which the program needs to get on.
  await vi.advanceTimersByTimeAsync((rows.at(-1)?.[0] ?? 0) + 10_000);
  // A sound that has no start has no place in a list by time.
  const sounds = phoneLog("spoke").filter((sound) => sound["startMs"]);
  return sounds.flatMap(({ text, how, startMs: beganMs }) => {
    const ms = Number(beganMs) - startMs;
    const said = String(text);
    // Only the beginning of a story: the rest comes in pieces.
    if (stories.some((story) => story.includes(said))) return [];
    const shown = said.length > SHOWN_CHARS ? `${said.slice(0, SHOWN_CHARS)}…` : said;
    const cut = how === "stopped" ? " [cut]" : "";
    // 125 000 ms give "02:05": 2.08 minutes rounded down, and 125 % 60 seconds. The kilometres are
    // padded to five characters to keep the texts in one column.
    return `${two(ms / 60_000)}:${two((ms / 1000) % 60)} ${kmAt(drive, ms).toFixed(1).padStart(5)} km  ${shown}${cut}`;
  });
}

// The same moment for each test, so that what hangs on the time of day doesn't change the lists.
beforeEach(() => {
  vi.useFakeTimers({ now: START_MS });
});
afterEach(() => {
  vi.useRealTimers();
});

// Each drive is played six times, for three languages in two modes, and all six lists go into one
// file. A silent run still leaves "(nothing)", so it can't be mistaken for one left out.
test.each(["coast", "town", "highway", "detour", "hurry", "towers", "walk"])("%s", async (name) => {
  const drive = recorded(name);
  const lists: string[] = [];
  for (const lang of ["ru", "en", "th"] as const) {
    for (const mode of ["companion", "guide"]) {
      const heard = await listen(drive, lang, mode);
      lists.push([`== ${lang}, ${mode}`, ...(heard.length ? heard : ["(nothing)"]), ""].join("\n"));
    }
  }
  await expect(lists.join("\n")).toMatchFileSnapshot(`heard/${name}.txt`);
});

test("on a drive through all towns each is told once, also where its district has the same name", async () => {
  const ids = [
    "rattanawari",
    "hat-muk",
    "suan-udom",
    "laem-insi",
    "pak-khluen",
    "tha-samphao",
    "wang-phikun",
  ];
  // The drive starts in the village, whose own announcement isn't looked for; the seven towns
  // after it are.
  const [village, ...towns] = ["don-it", ...ids].map((id) => placeById(`place:${id}`) as Place);
  const through = [village as Place, ...towns];
  // A third of the positions is enough, and as much faster.
  const rows = driveRoads({ mode: "car", through }, chance("towns")).filter((_, n) => n % 3 === 0);
  const heard = await listen({ rows, destination: null }, "en", "guide");
  // Name and "population" must follow each other, so a line that merely mentions a town doesn't
  // count. A town told twice would give one line too many and fail the comparison, as would a
  // wrong order.
  const told = heard.filter((line) => towns.some(({ name }) => line.includes(`${name.en}, population`)));
  expect(told.map((line) => line.replace(/.* km {2}/, ""))).toEqual(
    towns.map(
      ({ name, kindWord, population }) =>
        `Entering ${kindWord.en} ${name.en}, population ${population.toLocaleString("en")}`,
    ),
  );
});

test("on the right road nobody hears of having left it, though the phone errs now and then and the car stands for long", async () => {
  const { rows, destination } = recorded("hurry");
  // Right for latitude. Used for longitude as well, where a degree is shorter away from the
  // equator, so the same number moves the position less far.
  const degrees = (metres: number): number => metres / 111_195;
  const erring = rows.map(([ms, lat, ...rest]): Fix => {
    // In the last two seconds of each minute the position jumps 200 m to the north: at 57 s it is
    // still right, at 58 s and 59 s it isn't.
    const asideM = ms % 60_000 < 58_000 ? 0 : 200;
    return [ms, lat + degrees(asideM), ...rest];
  });
  const half = Math.floor(rows.length / 2);
  const [before, after] = [erring.slice(0, half), erring.slice(half)];
  const [, lat, lon] = rows[half] as Fix;
  const luck = chance("waits");
  // Each step keeps 98% of the offset and adds at most 8 m either way. The position drifts about
  // but can't run off: the offset stays within 8 / 0.02 = 400 m.
  const wander = (off: number): number => 0.98 * off + degrees(luck.between(-8, 8));
  let [north, east] = [0, 0];
  // Ten minutes at one position a second. Each builds on the offset left by the one before, so
  // they must be made in order.
  const standing = Array.from({ length: 600 }, (_, s): Fix => {
    [north, east] = [wander(north), wander(east)];
    return [s * 1000, lat + north, lon + east, 0, null, 12];
  });
  // The times of `standing` begin at 0, while the rows of a drive must run on in time. So each
  // part is joined to the one before it: the stop to the first half, the rest to the stop.
  const stop = thenFixes(before, standing);
  const drive = { rows: [...before, ...stop, ...thenFixes(stop, after)], destination };
  const heard = await listen(drive, "en", "guide", true);
  expect(heard.filter((line) => /left the route|rebuilt/.test(line))).toEqual([]);
  // Without this, a run in which the voice says nothing at all would pass too.
  expect(heard.at(-1)).toContain("You have arrived");
});
