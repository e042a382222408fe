// Ten routes across town, coast and highway: what the driver hears, and where the turns lie. The list beside this
// file is meant to be read: whoever changes a rule or a text looks at what becomes of it (vitest -u).
import { afterEach, expect, test, vi } from "vitest";
import type { Net } from "../../../dev/testing/phone.ts";
import { haversine } from "../../core/here/geo";
import type { RouteLine } from "../api";
import {
  carFixes,
  driveOn,
  type Fix,
  spot,
  startPhone,
  turnsOf,
  type Utterance,
} from "../testing/simulation";

/**
 * From and to, as `spot` takes them. Their order is also that of the snapshot, so moving a pair
 * changes the file.
 */
const ROUTES = [
  ["bat-park", "temple-of-floating-lamps"],
  ["bat-park", "mosque-of-boat-timber"],
  ["big-wave-beach", "shell-temple"],
  ["gem-scales-museum", "wind-orchard"],
  ["mosque-of-boat-timber", "museum-of-nets"],
  ["rattanawari", "suan-udom"],
  ["suan-udom", "don-it"],
  ["nong-nok-khiao", "tha-phikun"],
  ["laem-samae", "sport-wilai-muay-thai"],
  ["hat-muk", "two-moons-bay"],
] as const;

/**
 * One drive, as `listOf` and `faults` read it. Both measure against the first route that came,
 * even if another followed.
 */
interface Drive {
  rows: readonly Fix[];
  line: RouteLine;
  /** When the route was there. */
  sinceS: number;
  heard: readonly Utterance[];
}

/** The server answers the first request, and then as `net` says. */
async function go(
  rows: readonly Fix[],
  to: ReturnType<typeof spot>,
  everyS: number,
  net: Net,
): Promise<Drive> {
  const phone = await startPhone();
  const [, lat, lon] = rows[0] as Fix;
  // Only a late server is late from the first request on. With "down" the first answer must still
  // get through, or there would be no route to drive; the net changes once a line is in the state.
  if (net === "late") phone.server.net = net;
  // Not awaited until the drive is over, so a late route can come while the car is already moving.
  const setting = phone.setDest(to, { lat, lon }, "search");
  phone.onState(({ line }) => {
    if (line) phone.server.net = net;
  });
  await driveOn(phone, rows, { everyS });
  await setting;
  const [first] = phone.lines;
  if (!first) throw new Error("No route");
  return { rows, ...first, heard: phone.heard() };
}

/**
 * Minutes run on past the hour: 3725 s gives 62:05.
 */
const clock = (s: number): string =>
  `${String(Math.floor(s / 60)).padStart(2, "0")}:${String(Math.floor(s % 60)).padStart(2, "0")}`;

/** What was said, between the turns. */
function listOf({ rows, line, heard }: Drive): string {
  const turns = turnsOf(rows, line.maneuvers, heard).map(
    ({ maneuver: { type, mod, lat, lon }, passedS }) => ({
      atS: passedS,
      lat,
      lon,
      text: `${clock(passedS)} ──────── ${type} ${mod}`,
    }),
  );
  const lines = heard.map(({ heardS = 0, text, turn }) => {
    const maneuver = turn && line.maneuvers[turn.idx];
    // Positions count in milliseconds, `heardS` in seconds. The distance is the straight one from
    // the first position at or after the words; it stays blank for words about no turn.
    const at = rows.find(([t]) => t >= heardS * 1000);
    const distM =
      maneuver && at ? `${Math.round(haversine(at[1], at[2], maneuver.lat, maneuver.lon))} m` : "";
    return { atS: heardS, text: `${clock(heardS)} ${distM.padStart(6)}  ${text}` };
  });
  return [...turns, ...lines]
    .sort((a, b) => a.atS - b.atS)
    .map(({ text }) => text)
    .join("\n");
}

/** What a good co-driver would not do. */
function faults({ rows, line, sinceS, heard }: Drive): string[] {
  // A turn passed within 5 s of the route's coming is not judged: with a route at 8 s, one passed
  // at 13 s is left out.
  const known = turnsOf(rows, line.maneuvers, heard).filter(({ passedS }) => passedS > sinceS + 5);
  const turns = known.flatMap(({ maneuver, passedS, gapM, near, far }) => {
    const what = `${maneuver.type} ${maneuver.mod} at ${clock(passedS)}`;
    // A prompt that was decided on but never heard is late, too. One that does not exist is not
    // late; the checks below see to it, by the gap: at 60 m neither is missed, at 100 m the near
    // one, at 480 m both.
    const isLate = [near, far].some((one) => one && !(one.heardS !== undefined && one.heardS < passedS));
    return [
      ...(!near && gapM > 90 ? [`${what}: silence`] : []),
      ...(!far && gapM >= 475 ? [`${what}: nothing from afar`] : []),
      ...(isLate ? [`${what}: too late`] : []),
    ];
  });
  const wrong = heard.filter(({ text }) => /left the route|rebuil/i.test(text)).map(({ text }) => text);
  // No arrival is as wrong as two.
  const arrived = heard.filter(({ text }) => text.startsWith("You have arrived")).length;
  return [...turns, ...wrong, ...(arrived === 1 ? [] : [`arrived ${arrived} times`])];
}

afterEach(() => {
  vi.useRealTimers();
});

test("every turn is announced in time, whatever the positions and the server", async () => {
  const lists: string[] = [];
  for (const [a, b] of ROUTES) {
    const [from, to] = [spot(a), spot(b)];
    const rows = carFixes({ through: [from, to] });
    for (const everyS of [1, 3]) {
      for (const net of ["up", "late", "down"] as const) {
        const drive = await go(rows, to, everyS, net);
        // The route and its conditions stand on both sides, so a failure shows which of the 60
        // drives went wrong, and its faults.
        expect([a, b, everyS, net, ...faults(drive)]).toEqual([a, b, everyS, net]);
        if (everyS === 3 && net === "up") lists.push(`== ${from.name} → ${to.name}\n${listOf(drive)}\n`);
      }
    }
  }
  await expect(lists.join("\n")).toMatchFileSnapshot("heard/routes.txt");
});
