// What a finger finds where several things lie on each other, and what becomes of late answers.
import { beforeEach, expect, test, vi } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import type { FeatureProperties, MapHandle } from "../platform/MapView.types";
import { emptyPhone } from "../platform/testing/emptyPhone";

emptyPhone();

/**
 * The saved spot, the place and the reports share this point or lie a few metres from it, so which
 * one opens depends on the drawn layers and their order, not on distance.
 */
const HERE = { lat: 12.57, lon: 101.9 };
const TOUCH = { x: 100, y: 100, ...HERE };
/**
 * One object serves all the tests, so the calls that collapse counts would add up from test to
 * test; beforeEach clears them.
 */
const HUD = { isRaised: false, collapse: vi.fn() };
const PLACE = { id: "tea", cat: "coffee", name: "Tea house", ...HERE };
/**
 * It lies 0.0001 degrees, about 11 m, north of the place. The tests expect its panel to carry the
 * place's name, "Tea house", and not its own label.
 */
const SPOT = { id: "fav:1", label: "My tea", lat: 12.5701, lon: 101.9 };

/**
 * The order matters: a drawn feature names its report by idx, so idx 0 means the pit and idx 2 the
 * police notice.
 */
const REPORTS = [
  { id: "r1", kind: "pit", ...HERE },
  { id: "r2", kind: "bump", ...HERE, src: "osm" },
  { id: "r3", kind: "police", ...HERE, src: "gov" },
];

type Drawn = Readonly<Record<string, FeatureProperties>>;

/**
 * Gives a map with fresh module state, so no panel, report or touch counter is left from the test
 * before. The mocks have to be set before the imports, because onTouch takes hold of selectVariant
 * and nearestName when it is loaded.
 */
async function open(nearest: () => Promise<object> = async () => ({})) {
  vi.resetModules();
  fakeServer(({ path }) => {
    if (path.startsWith("/svc/reports")) return { json: { items: REPORTS } };
    if (path.startsWith("/svc/favorites")) return { json: { items: [SPOT] } };
    if (path.startsWith("/pois-box")) return { json: { items: [PLACE] } };
    return { json: {} };
  });
  // Records the tag of the way that was taken; open() below reads its last call.
  const taken = vi.fn();
  vi.doMock("../nav/route/planning", async (original) => ({
    ...(await original<object>()),
    selectVariant: taken,
  }));
  vi.doMock("../places/api", async (original) => ({ ...(await original<object>()), nearestName: nearest }));
  const [touch, point, report, map, stops, unfolded, reports, favourites, pois, wanted] = await Promise.all([
    import("./onTouch"),
    import("./tappedPoint"),
    import("./reports/openReport"),
    import("./theMap"),
    import("./stops/stopOffer"),
    import("./unfolded"),
    import("../nav/reports/roadReports"),
    import("../places/data/savedSpots"),
    import("./points/poiFrame"),
    import("./points/wanted"),
  ]);
  let drawn: Drawn = {};
  let beside: Drawn = {};
  let fartherOff: Drawn = {};
  // Tells the reaches apart by half the width of the box. Reach 1 finds what is drawn right under
  // the finger, 6 and 12 add what is beside it, and 18 adds what is farther off. The farther
  // features come first in the list, so the nearer one wins only because the smaller boxes are
  // asked before.
  const queryFeatures = async ([left = 0, , right = 0]: readonly number[], layers: readonly string[]) => {
    const reach = (right - left) / 2;
    const found: Drawn[] = [reach > 15 ? fartherOff : {}, reach > 5 ? beside : {}, drawn];
    return layers.flatMap((layer) => found.flatMap((its) => its[layer] ?? []));
  };
  // The handle has queryFeatures and nothing else, hence the cast. If an ad were near, the missing
  // project would throw inside adUnder, which catches it.
  map.setMapView({ queryFeatures } as unknown as MapHandle);
  await reports.load(HERE.lat, HERE.lon, true);
  await favourites.loadFavs();
  wanted.chipCategory.set("coffee");
  // The box reaches from 101.8 to 102 in longitude and from 12.5 to 12.6 in latitude, so HERE lies
  // within it, and the category set above is that of PLACE.
  await pois.loadPoiFrame([101.8, 12.5, 102, 12.6], 15, true);
  return {
    ...touch,
    ...unfolded,
    /** `near` and `far`, both within a finger's width, are drawn above. */
    draw: (its: Drawn, near: Drawn = {}, far: Drawn = {}) => {
      drawn = its;
      beside = near;
      fartherOff = far;
    },
    /** What is open now. */
    open: () =>
      point.tappedPoint.read()?.name ??
      report.openReport.read()?.kind ??
      stops.stopOffer.read()?.what ??
      taken.mock.lastCall?.[0] ??
      null,
    point,
  };
}
beforeEach(() => HUD.collapse.mockClear());

/**
 * The keys stand in the order in which onTouch asks its kinds, so each row of the first table can
 * leave out the leading ones and expect the next to answer.
 */
const ALL: Drawn = {
  "rep-icon": { idx: 0, osm: 0, gov: 0 },
  "stop-dot": { label: "" },
  "fav-dot": { id: SPOT.id },
  "poi-icon": { id: PLACE.id, name: PLACE.name },
};

// The last column is what open() reads: the name in the point panel, the kind of the report, or
// "remove" for the offer to take out a stop.
test.each([
  ["a report before all else", Object.keys(ALL), "pit"],
  ["a stop before a saved spot", ["stop-dot", "fav-dot", "poi-icon"], "remove"],
  ["a saved spot before its place", ["fav-dot", "poi-icon"], "Tea house"],
  ["a place", ["poi-icon"], "Tea house"],
  ["nothing", [], null],
])("a touch finds %s", async (_, layers, found) => {
  const map = await open();
  map.draw(Object.fromEntries(layers.map((layer) => [layer, ALL[layer] ?? {}])));
  await map.tapped(TOUCH, HUD);
  expect(map.open()).toBe(found);
});

test("the second of two quick touches on a button does not count for the map beneath it", async () => {
  const map = await open();
  map.draw(ALL);
  // Imported after open(), which resets the modules: an earlier import would give another
  // instance, and onTouch would not know of the touch noted here.
  const { isMeant } = await import("../ui/kit/secondTouch");
  isMeant({ nativeEvent: { pageX: 104, pageY: 98 } } as Parameters<typeof isMeant>[0], "a button");
  await map.tapped(TOUCH, HUD);
  expect(map.open()).toBeNull();
  // The same touch 200 lower is too far from the button to be taken for its second one, so the
  // report opens.
  await map.tapped({ ...TOUCH, y: 300 }, HUD);
  expect(map.open()).toBe("pit");
});

test("a road sign of the open map uses a touch up, an official notice tells of itself", async () => {
  const map = await open();
  const { "poi-icon": place = {} } = ALL;
  // With osm 1 and gov 0 the report handler shows null but still returns true, so the search ends
  // there and the place drawn at the same spot stays closed.
  map.draw({ "rep-icon": { idx: 1, osm: 1, gov: 0 }, "poi-icon": place });
  await map.tapped(TOUCH, HUD);
  expect(map.open()).toBeNull();
  map.draw({ "gov-line": { idx: 2 } });
  await map.tapped(TOUCH, HUD);
  expect(map.open()).toBe("police");
});

/**
 * It has no tag, so takeWay refuses it and the touch opens nothing.
 */
const CHOSEN = { driven: false };
const OTHER = { tag: "short" };

// The first set is found at every reach, the second from reach 6 on. At 6 and 12 lines are not
// asked, so the saved spot wins over the official line beside it, while the other way alone is
// found at 18. In the last row route-line comes before route-alt-line in the hits, and having no
// tag it ends in null.
test.each<[string, Drawn, Drawn, string | null]>([
  ["what lies right under it", { "poi-icon": { id: PLACE.id } }, ALL, "Tea house"],
  [
    "no sign of the road beside it",
    {},
    { "rep-icon": { idx: 1, osm: 1 }, "poi-icon": { id: PLACE.id } },
    "Tea house",
  ],
  [
    "a place, not the way past it",
    { "poi-icon": { id: PLACE.id }, "route-alt-line": OTHER },
    {},
    "Tea house",
  ],
  [
    "a place beside an official line",
    {},
    { "gov-line": { idx: 2 }, "fav-dot": { id: SPOT.id } },
    "Tea house",
  ],
  [
    "the other way",
    { "route-alt-line": OTHER },
    { "route-line": CHOSEN, "poi-icon": { id: PLACE.id } },
    "short",
  ],
  ["the other way, near enough", {}, { "route-alt-run-line": OTHER }, "short"],
  [
    "the chosen way, which lies on the other one",
    { "route-line": CHOSEN, "route-alt-line": OTHER },
    {},
    null,
  ],
])("in a crowd a touch means %s", async (_, under, near, found) => {
  const map = await open();
  map.draw(under, near);
  await map.tapped(TOUCH, HUD);
  expect(map.open()).toBe(found);
});

test("between two points a touch means the nearer one, and a line only where there is no point", async () => {
  const map = await open();
  const { "poi-icon": place = {} } = ALL;
  // The place is found at reach 6, before the box of 18 that would bring in the report from ALL.
  map.draw({}, { "poi-icon": place }, ALL);
  await map.tapped(TOUCH, HUD);
  expect(map.open()).toBe("Tea house");
  // Without this the name from the first touch would still be open and the next check would prove
  // nothing.
  map.point.closePointPanel();
  // The line is skipped at 6 and 12. At 18 both are found, and the place is asked before the other
  // way.
  map.draw({}, { "route-alt-line": OTHER }, { "poi-icon": place });
  await map.tapped(TOUCH, HUD);
  expect(map.open()).toBe("Tea house");
});

test("a touch on the map first folds up what lies over it, then lowers the driving panel, then closes its own", async () => {
  const map = await open();
  map.draw({ "poi-icon": ALL["poi-icon"] ?? {} });
  map.unfold({ what: "layers" });
  await map.tapped(TOUCH, HUD);
  expect([map.open(), map.unfolded.read()]).toEqual([null, null]);
  await map.tapped(TOUCH, HUD);
  map.draw({});
  // With nothing drawn, the raised panel takes this touch and the point panel stays open; the
  // touch after it closes that one, and the count of collapses stays at 1.
  await map.tapped(TOUCH, { ...HUD, isRaised: true });
  expect([HUD.collapse.mock.calls.length, map.open()]).toEqual([1, "Tea house"]);
  await map.tapped(TOUCH, HUD);
  expect([HUD.collapse.mock.calls.length, map.open()]).toEqual([1, null]);
});

test("the panel of a saved spot goes with the account that saved it", async () => {
  const map = await open();
  const [{ start }, account] = await Promise.all([
    import("./saved/favourites"),
    import("../core/who/account"),
  ]);
  // The watching begins here and gives back the function that ends it, called once the test is
  // done.
  const end = start();
  map.draw({ "fav-dot": ALL["fav-dot"] ?? {} });
  await map.tapped(TOUCH, HUD);
  expect(map.open()).toBe("Tea house");
  account.changed();
  expect(map.open()).toBeNull();
  end();
});

test("a long press offers the bare point at once; the name of the place comes later, unless the user went on", async () => {
  // Holds the resolvers of the requests in the order they were made, so the test decides when each
  // answer comes.
  const answers: ((place: object) => void)[] = [];
  const map = await open(() => new Promise((resolve) => answers.push(resolve)));
  // Not awaited: heldDown ends only when the name has come, and that is given further down.
  void map.heldDown(TOUCH, HUD);
  await vi.waitFor(() => expect(map.open()).toBe(""));
  answers[0]?.({ id: "pier", name: "Old pier", ...HERE });
  await vi.waitFor(() => expect(map.open()).toBe("Old pier"));

  void map.heldDown(TOUCH, HUD);
  // The request must be on its way before the panel is closed, or there would be no late answer to
  // test.
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  map.point.closePointPanel();
  void map.heldDown(TOUCH, HUD);
  await vi.waitFor(() => expect(answers).toHaveLength(3));
  // This answers the press whose panel was closed. The panel now open belongs to the third press
  // and must keep its empty name.
  answers[1]?.({ id: "pier", name: "Old pier", ...HERE });
  await vi.advanceTimersByTimeAsync(100);
  expect(map.open()).toBe("");
  // Whoever is led to this place would be led across the ocean.
  answers[2]?.({ name: "Nowhere", lat: 0, lon: 0 });
  await vi.advanceTimersByTimeAsync(100);
  expect(map.open()).toBe("");
});
