// Draws the made-up region and writes it to data/. Run it after changing anything in make/:
//
//   npx node dev/region/generate.ts
//
// The same plan and seed always give the same files.

import { makeAdmin } from "./make/admin.ts";
import { makeBusinesses } from "./make/businesses.ts";
import { chance } from "./make/chance.ts";
import { sampleGround } from "./make/ground.ts";
import { nameLandforms } from "./make/landforms.ts";
import { makePeople } from "./make/people.ts";
import { PLAN } from "./make/plan.ts";
import { toLat, toLon } from "./make/plane.ts";
import { PointMaker } from "./make/points.ts";
import { placeRoadFeatures } from "./make/roadFeatures.ts";
import { makeRoads } from "./make/roads.ts";
import { KIND_WORDS, makeSettlements } from "./make/settlements.ts";
import { placeSites } from "./make/sites.ts";
import { tellRegion } from "./make/stories.ts";
import { makeSurfaces } from "./make/surfaces.ts";
import { makeTerrain } from "./make/terrain.ts";
import { makeWebcams } from "./make/webcams.ts";
import { writeRows } from "./pack.ts";

/**
 * The steps that draw get a fork under a label of their own, all from this one seed.
 */
const draw = chance(PLAN.seed);
/**
 * Five decimals of a degree are about 1.1 m of latitude: 12.345678 becomes 12.34568.
 */
const round5 = (v: number) => Math.round(v * 1e5) / 1e5;

const ground = sampleGround(makeTerrain());
const settlements = makeSettlements(ground, draw.fork("settlements"));
// In a settlement's position x comes first, so longitude is made from at[0] and latitude from
// at[1]. The district and province ids must be spelt as makeAdmin spells them, or places lose
// their parents.
writeRows(
  "places",
  settlements.map((s) => ({
    id: `place:${s.key}`,
    kind: s.kind,
    kindWord: KIND_WORDS[s.kind],
    name: s.name,
    lat: round5(toLat(s.at[1])),
    lon: round5(toLon(s.at[0])),
    population: s.population,
    districtId: `district:${s.district.key}`,
    provinceId: `province:${s.district.province}`,
    radiusM: Math.round(s.radiusKm * 1000),
  })),
);
writeRows("admin", makeAdmin(ground, settlements));
/**
 * Sites come before roads because makeRoads needs them.
 */
const sites = placeSites(ground, settlements);
const roads = makeRoads(ground, settlements, sites, draw.fork("roads"));
writeRows("roads", roads.rows);
writeRows("surfaces", makeSurfaces(ground, settlements, roads));
/**
 * The maker gathers points through all the calls below, so its list is written only after the last
 * of them. They share one fork, so their order counts too.
 */
const maker = new PointMaker(ground, settlements, roads, draw.fork("points"));
const stories = tellRegion(maker, sites, settlements);
for (const s of settlements) maker.fillSettlement(s);
maker.fillHighways();
maker.fillRestAreas();
writeRows("points", maker.points);
writeRows("stories", stories);
const people = makePeople(new Set(settlements.map((s) => s.key)), draw.fork("people"));
writeRows("people", people);
// Needs the finished points and people. It throws when a category has too few places, and then
// this file and those after it stay unwritten.
writeRows("businesses", makeBusinesses(maker.points, people, draw.fork("businesses")));
writeRows("webcams", makeWebcams(maker.points));
writeRows("landforms", nameLandforms(ground));
writeRows("roadFeatures", placeRoadFeatures(roads, settlements, sites));
