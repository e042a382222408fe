// Ways over the region's roads.
import type { route, routeSteps, routeVariants } from "../../src/nav/api.ts";
import { badRequest, type Call, type Operations, Reply, type ReplyOf } from "../operation.ts";
import { langOf, latLonOf, listOf } from "../query.ts";
import * as region from "../region/region.ts";

/**
 * Turns query parameters into a wish for a route and shapes what the region finds into replies.
 * All three handlers read the wish first and refuse it without both ends. They then share the
 * helpers for lengths, line and maneuvers, so a route looks alike in each reply. The language
 * matters only for the names in maneuvers.
 */
const MODES = ["car", "moto", "bike", "walk"] as const satisfies readonly region.Mode[];
const AVOIDABLE = ["motorway", "toll"] as const satisfies readonly region.Avoid[];

type RouteReply = ReplyOf<typeof route>;

const round1 = (value: number): number => Math.round(value * 10) / 10;
const round6 = (value: number): number => Math.round(value * 1e6) / 1e6;

/**
 * Only the two ends are required. An unknown mode falls back to "car", unknown things to avoid are
 * dropped, and an absent via or heading leaves its key out.
 */
function wishOf({ query }: Call): region.RouteWish | null {
  const from = latLonOf(query.get("from"));
  const to = latLonOf(query.get("to"));
  if (!from || !to) return null;
  const via = latLonOf(query.get("via"));
  // NaN stands for "not given". Number(null) would be 0, and a missing heading would pass for a
  // real one.
  const heading = Number(query.get("hd") ?? Number.NaN);
  const avoid = listOf(query.get("ex"));
  return {
    from,
    to,
    ...(via && { via }),
    mode: MODES.find((mode) => mode === query.get("mode")) ?? "car",
    avoid: AVOIDABLE.filter((what) => avoid.includes(what)),
    ...(Number.isFinite(heading) && { headingDeg: heading }),
  };
}

/**
 * Metres become kilometres and seconds minutes, with one decimal: 12345 m and 754 s give 12.3 and
 * 12.6.
 */
const lengths = ({ lengthM, durationS }: region.Route): Pick<RouteReply, "km" | "min"> => ({
  km: round1(lengthM / 1000),
  min: round1(durationS / 60),
});

const lineOf = ({ points, limitsKmh }: region.Route): Pick<RouteReply, "points" | "limits"> => ({
  points: points.map(([lat, lon]) => [round6(lat), round6(lon)] as const),
  limits: limitsKmh,
});

/**
 * The exit is left out when null, so its key is present only where there is an exit number. The
 * name is narrowed to the one language asked for.
 */
const maneuversOf = (route: region.Route, lang: region.Lang) =>
  route.maneuvers.map(({ type, mod, exit, name, ref, lat, lon }) => ({
    type,
    mod,
    ...(exit !== null && { exit }),
    ref,
    name: name[lang],
    lat: round6(lat),
    lon: round6(lon),
    text: "",
  }));

/** The day's routes of a device are used up. */
const isCapped = ({ world }: Call) => world.scene === "no-routes-left";

export const routes = {
  "GET /routes": (call): ReplyOf<typeof routeVariants> | Reply => {
    const wish = wishOf(call);
    if (!wish) return badRequest("bad_position");
    // Comes after the position check, so a bad request is still reported as such when the routes
    // are used up. Here the list is empty, while the single route below answers with an error.
    if (isCapped(call)) return { routes: [], capped: true };
    const lang = langOf(call.query.get("lang"));
    // The variants go out in the order in which the region returns them, and `same` is passed on
    // only when it is set.
    return {
      routes: region.routeVariants(wish).map(({ same, ...route }) => ({
        tag: route.tag,
        ...lengths(route),
        ...lineOf(route),
        maneuvers: maneuversOf(route, lang),
        ...(same && { same }),
      })),
    };
  },
  "GET /route": (call): RouteReply | Reply => {
    const wish = wishOf(call);
    if (!wish) return badRequest("bad_position");
    if (isCapped(call)) return { error: "capped", capped: true };
    const route = region.route(wish);
    // Finding no way is an ordinary answer with an error field, unlike a bad position.
    return route ? { ...lengths(route), ...lineOf(route) } : { error: "no_route" };
  },
  "GET /route-steps": (call): ReplyOf<typeof routeSteps> | Reply => {
    const wish = wishOf(call);
    if (!wish) return badRequest("bad_position");
    const route = region.route(wish);
    // Wrapped in a Reply to send the error with status 200.
    if (!route) return new Reply(200, { error: "no_route" });
    return { maneuvers: maneuversOf(route, langOf(call.query.get("lang"))), ...lineOf(route) };
  },
} satisfies Operations;
