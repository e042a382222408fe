/*
 * Checks the region's data and the answers computed from it, asking through region.ts. Most tests
 * gather whatever breaks a rule into a list and expect that list to be empty, so a failure prints
 * the offenders instead of a bare false. The region is loaded at the first question and kept, so
 * the tests share one copy, and none relies on another having run. The last test replays saved
 * drives from JSON files against the same road network.
 */
import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import type { Drive } from "../drives/drive.ts";
import { bearingDeg, distanceM, insideRings, nearestOnLine, turnDeg } from "./geo.ts";
import * as region from "./region.ts";

/**
 * Throws on an unknown key, so a misspelled one fails here and not later as a puzzling null route.
 */
const place = (key: string) => {
  const found = region.placeById(`place:${key}`);
  if (!found) throw new Error(`no place ${key}`);
  return found;
};

/** As the voice guide compares titles: without blanks, signs and letters of other scripts. */
const bare = (text: string) =>
  text
    .toLowerCase()
    .replaceAll("ё", "е")
    .replace(/[^a-zа-я0-9\u0e00-\u0e7f]/g, "");

test("every settlement can be driven to and from, the islands by ferry", () => {
  const city = place("rattanawari");
  const cutOff = region
    .places()
    .filter((p) => p !== city)
    .filter((p) => {
      // Both directions are asked because one-way streets can leave a place reachable but without
      // a way back.
      const there = region.route({ from: city, to: p });
      const back = region.route({ from: p, to: city });
      // A route ends on the nearest usable road, which may be far from the place. Without the 400
      // m limit, a route that stops short on the wrong shore would count as arriving.
      const arrives = there && distanceM(...(there.points.at(-1) as [number, number]), p.lat, p.lon) < 400;
      return !arrives || !back;
    });
  expect(cutOff.map((p) => p.name.en)).toEqual([]);
  const crossing = region.route({ from: place("ko-samo"), to: city });
  expect(crossing?.maneuvers.map((m) => m.name.en)).toContain("Ko Samo Ferry");
});

test("routes keep to one-way streets, and roundabouts turn clockwise", () => {
  const all = region.places();
  const wrong: string[] = [];
  for (let i = 0; i < all.length; i++) {
    const from = all[i] as region.Place;
    // A fixed spread of pairs instead of all of them: place 0 goes to 3, place 1 to 10, wrapping
    // round at the end of the list.
    const to = all[(i * 7 + 3) % all.length] as region.Place;
    const found = region.route({ from, to });
    let last = { road: -1, along: 0 };
    found?.points.forEach(([lat, lon], k) => {
      const road = region.roads()[found.roads[k] as number] as region.Road;
      const hit = nearestOnLine(road.line, lat, lon);
      // Position along the road counted in segments: 3.5 is halfway through the fourth. It must
      // not fall while a one-way road is being followed; the 0.01 allows for rounding in the
      // projection.
      const along = hit.segment + hit.t;
      if (road.oneway && last.road === road.index && along < last.along - 0.01)
        wrong.push(`${road.name.en} from ${from.name.en}`);
      last = { road: road.index, along };
    });
  }
  expect(wrong).toEqual([]);

  const circles = region.roads().filter((r) => r.roundabout);
  // A circle consists of several roads with one name, so names are counted, not roads.
  expect(new Set(circles.map((r) => r.name.en)).size).toBeGreaterThanOrEqual(4);
  for (const { line } of circles) {
    // Bearing of the segment that starts at array position i; lines are flat lists of longitude,
    // latitude. From first to last segment the bearing must turn right, so a piece needs at least
    // two segments: with one, both bearings are equal and the turn is 0.
    const b = (i: number) =>
      bearingDeg(line[i + 1] as number, line[i] as number, line[i + 3] as number, line[i + 2] as number);
    expect(turnDeg(b(0), b(line.length - 4))).toBeGreaterThan(0);
  }
});

test("instructions name the exit of a roundabout and follow a motorway on and off", () => {
  const found = region.route({ from: place("wang-phikun"), to: place("laem-insi") });
  const told = found?.maneuvers.map((m) => m.type) ?? [];
  const motorway = ["on ramp", "merge", "off ramp"];
  // Filtering keeps the order, so this demands each of the three exactly once and in this
  // sequence.
  expect(told.filter((type) => motorway.includes(type))).toEqual(motorway);
  expect(told[0]).toBe("depart");
  expect(told.at(-1)).toBe("arrive");
  const city = region.route({ from: place("rattanawari"), to: place("hat-muk") });
  expect(city?.maneuvers.find((m) => m.type === "roundabout")?.exit).toBe(2);
});

test("variants avoid what they say, a stop lies on the way, and motorbikes stay off the motorway", () => {
  const wish = { from: place("wang-phikun"), to: place("laem-insi") };
  const variants = region.routeVariants(wish).filter(({ same }) => !same);
  // The order is that of routeVariants. A way without toll may still use a free motorway, hence
  // either Boolean.
  expect(variants.map((v) => [v.tag, v.toll, v.motorway])).toEqual([
    ["fast", true, true],
    ["notoll", false, expect.any(Boolean)],
    ["nohwy", false, false],
  ]);
  expect(region.route({ ...wish, mode: "moto" })?.motorway).toBe(false);
  expect(region.routeVariants({ ...wish, avoid: ["motorway"] })).toMatchObject([
    { tag: "nohwy", motorway: false },
  ]);
  for (const { points, limitsKmh } of variants) {
    // slice(1) shifts the list by one, so points[i] is the point before the one at hand.
    const stepsM = points
      .slice(1)
      .map(([lat, lon], i) => distanceM(...(points[i] as [number, number]), lat, lon));
    // The router puts in points so that none are more than 45 m apart; 50 leaves a little room.
    expect(Math.max(...stepsM)).toBeLessThan(50);
    // Limits run parallel to the points, and null stands for a ferry, so this also says that no
    // variant goes by sea.
    expect([limitsKmh.length, limitsKmh.includes(null)]).toEqual([points.length, false]);
  }
  const stop = place("suan-udom");
  const via = region.route({ ...wish, via: stop });
  // Without a route the minimum of nothing is Infinity, and the test fails as it should.
  expect(
    Math.min(...(via?.points.map(([lat, lon]) => distanceM(lat, lon, stop.lat, stop.lon)) ?? [])),
  ).toBeLessThan(60);
});

test("nothing stands in the sea or in the reservoir", () => {
  const shapes = (kind: region.SurfaceKind) => region.surfaces().filter((s) => s.kind === kind);
  const land = shapes("land");
  const lakes = shapes("lake");
  const dry = (lat: number, lon: number) =>
    land.some((s) => insideRings(s.rings, lat, lon)) && !lakes.some((s) => insideRings(s.rings, lat, lon));
  expect(
    region
      .points()
      .filter((p) => !dry(p.lat, p.lon))
      .map((p) => p.id),
  ).toEqual([]);
  // Bridges, tunnels and ferries may lie over water. Other roads are tested at their last vertex,
  // whose latitude is the final number of the line.
  const wet = region
    .roads()
    .filter((r) => r.cls !== "ferry" && r.structure === null)
    .filter((r) => !dry(r.line[r.line.length - 1] as number, r.line[r.line.length - 2] as number));
  expect(wet.map((r) => `${r.name.en} ${r.index}`)).toEqual([]);
});

test("every name is there in Russian, English and Thai, in its own letters", () => {
  const named: [string, region.Names][] = [
    ...region.places().flatMap((p): [string, region.Names][] => [
      [p.id, p.name],
      [p.id, p.kindWord],
    ]),
    ...region.adminAreas().map((a): [string, region.Names] => [a.id, a.name]),
    ...region
      .points()
      .flatMap((p): [string, region.Names][] => [
        [p.id, p.name],
        [p.id, p.what],
        ...(p.descr ? [[p.id, p.descr] as [string, region.Names]] : []),
      ]),
    ...region.stories().flatMap((s): [string, region.Names][] => [
      [s.id, s.title],
      [s.id, s.text],
    ]),
    ...region
      .roads()
      .filter((r) => r.name.en !== "")
      .map((r): [string, region.Names] => [r.name.en, r.name]),
    ...region.people().flatMap((p): [string, region.Names][] => [
      [p.id, p.firstName],
      [p.id, p.about],
    ]),
    ...region.businesses().map((b): [string, region.Names] => [b.id, b.about]),
  ];
  const letters = { ru: /\p{Script=Cyrillic}/u, en: /[a-z]/i, th: /\p{Script=Thai}/u };
  // Latin letters are tolerated in Russian and Thai texts; English must be free of both other
  // scripts.
  const foreign = {
    ru: /\p{Script=Thai}/u,
    en: /\p{Script=Cyrillic}|\p{Script=Thai}/u,
    th: /\p{Script=Cyrillic}/u,
  };
  // Also caught are braces left over from a template, the word "undefined" and double blanks.
  const bad = named.filter(([, n]) =>
    (["ru", "en", "th"] as const).some(
      (lang) =>
        !letters[lang].test(n[lang]) || foreign[lang].test(n[lang]) || /[{}]|undefined| {2}/.test(n[lang]),
    ),
  );
  expect(bad).toEqual([]);
});

test("the guide can tell every story: no title is the name of where it is told", () => {
  // Containment counts in both directions: a title that includes the town's name is as silent as
  // one that is merely a part of it.
  const silent = region.stories().filter((s) => {
    const at = region.adminAt(s.lat, s.lon);
    return [at.province, at.district, at.locality].some(
      (area) =>
        area &&
        (["ru", "en", "th"] as const).some(
          (lang) =>
            bare(s.title[lang]).includes(bare(area.name[lang])) ||
            bare(area.name[lang]).includes(bare(s.title[lang])),
        ),
    );
  });
  expect(silent.map((s) => s.title.en)).toEqual([]);
  // Keeps the check above from passing on a list that is empty or nearly so.
  expect(region.stories().length).toBeGreaterThan(110);
});

test("around a pole there is nothing", () => {
  // At latitude 90 the meridians meet, so a radius in metres has no sensible width in degrees of
  // longitude. The search must still return.
  expect(region.pointsNear(90, 0, 1000)).toEqual([]);
});

test("ids are unique and lead to what they name", () => {
  for (const list of [
    region.points(),
    region.places(),
    region.stories(),
    region.people(),
    region.businesses(),
  ]) {
    expect(new Set(list.map((item) => item.id)).size).toBe(list.length);
  }
  expect(region.points().filter((p) => !region.placeById(p.placeId))).toEqual([]);
  expect(
    region
      .businesses()
      .filter((b) => !region.pointById(b.pointId) || !region.people().some((p) => p.id === b.ownerId)),
  ).toEqual([]);
});

test("names are found from their beginning, in any of the languages, the near one first", () => {
  const first = (query: string, lang: region.Lang) => region.geocode(query, lang)[0]?.name;
  expect(first("rattana", "en")).toBe("Rattanawari");
  // The language of the query and that of the answer are independent: asked in Russian, answered
  // in Thai.
  expect(first("хат мук", "th")).toBe("หาดมุก");
  expect(first("สวนอุดม", "ru")).toBe("Суан Удом");
  // What it found, searched again with the town behind it.
  expect(first("Музей сетей и узлов, Пак Кхлын", "en")).toBe("Museum of Nets and Knots");
  const near = place("laem-insi");
  const [pier] = region.geocode("pier", "en", near);
  expect(pier && distanceM(near.lat, near.lon, pier.lat, pier.lon)).toBeLessThan(12000);
});

test.each(["town", "coast", "highway", "detour", "hurry", "towers", "walk"])(
  "the drive %s stays on the road at speeds one drives",
  (id) => {
    const drive = JSON.parse(readFileSync(new URL(`../drives/${id}.json`, import.meta.url), "utf8")) as Drive;
    const strange: string[] = [];
    drive.rows.forEach(([t, lat, lon, speedMs, , accuracyM], i) => {
      // The search radius grows with the stated inaccuracy: a fix good to 5 m must have a road
      // within 17 m.
      const on = region.roadAt(lat, lon, accuracyM + 12);
      if (!on) strange.push(`${t} is off the road`);
      const before = drive.rows[i - 1];
      // The first row has nothing before it, and after a gap of more than a second the speeds
      // cannot be compared.
      if (!before || t - before[0] > 1000) return;
      if (Math.abs(speedMs - before[3]) > 4.5) strange.push(`${t} jumps to ${speedMs} m/s`);
      // It neither stands nor leaps while it rolls; only round a corner the straight way is shorter.
      const rolledM = distanceM(before[1], before[2], lat, lon);
      // Rows are a second apart, so the mean of two speeds is the distance in metres: 10 and 12
      // m/s should give about 11 m.
      if (accuracyM < 20 && Math.abs(rolledM - (speedMs + before[3]) / 2) > 4)
        strange.push(`${t} moves at another speed than it says`);
    });
    expect(strange).toEqual([]);
    // The first row is compared with itself and gives a gap of 0.
    const longestGapMs = Math.max(...drive.rows.map((f, i) => f[0] - (drive.rows[i - 1]?.[0] ?? f[0])));
    // This drive has to contain a loss of signal longer than 15 s; the others must never skip a
    // second.
    if (id === "highway") expect(longestGapMs).toBeGreaterThan(15000);
    else expect(longestGapMs).toBe(1000);
  },
);
