// Every operation of the stand-in server, one file per feature.
import type { Operations } from "../operation.ts";
import { about } from "./about.ts";
import { appUpdate } from "./appUpdate.ts";
import { businesses } from "./businesses.ts";
import { campaigns } from "./campaigns.ts";
import { cashiers } from "./cashiers.ts";
import { catalog } from "./catalog.ts";
import { clips } from "./clips.ts";
import { comments } from "./comments.ts";
import { contactRequests } from "./contactRequests.ts";
import { coupons } from "./coupons.ts";
import { demoAds } from "./demoAds.ts";
import { developing } from "./developing.ts";
import { driveAds } from "./driveAds.ts";
import { drives } from "./drives.ts";
import { events } from "./events.ts";
import { faces } from "./faces.ts";
import { feed } from "./feed.ts";
import { follows } from "./follows.ts";
import { highlights } from "./highlights.ts";
import { identity } from "./identity.ts";
import { map } from "./map.ts";
import { mapPoints } from "./mapPoints.ts";
import { market } from "./market.ts";
import { messages } from "./messages.ts";
import { partners } from "./partners.ts";
import { placePhotos } from "./placePhotos.ts";
import { places } from "./places.ts";
import { presets } from "./presets.ts";
import { privacy } from "./privacy.ts";
import { profile } from "./profile.ts";
import { push } from "./push.ts";
import { recruiting } from "./recruiting.ts";
import { reports } from "./reports.ts";
import { routes } from "./routes.ts";
import { savedSpots } from "./savedSpots.ts";
import { search } from "./search.ts";
import { sharing } from "./sharing.ts";
import { signingIn } from "./signIn.ts";
import { standing } from "./standing.ts";
import { surroundings } from "./surroundings.ts";
import { telemetry } from "./telemetry.ts";
import { trips } from "./trips.ts";
import { voice } from "./voice.ts";
import { weather } from "./weather.ts";
import { webcams } from "./webcams.ts";
import { welcome } from "./welcome.ts";

/**
 * A feature answers only when it stands in this list; importing it is not enough. The order
 * decides nothing about who answers, because a name used by two features stops the loading below.
 */
const FEATURES: readonly Operations[] = [
  about,
  appUpdate,
  businesses,
  campaigns,
  cashiers,
  catalog,
  clips,
  comments,
  contactRequests,
  coupons,
  demoAds,
  developing,
  driveAds,
  drives,
  events,
  faces,
  feed,
  follows,
  highlights,
  identity,
  map,
  mapPoints,
  market,
  messages,
  placePhotos,
  places,
  partners,
  presets,
  privacy,
  profile,
  push,
  recruiting,
  reports,
  routes,
  savedSpots,
  search,
  sharing,
  signingIn,
  standing,
  surroundings,
  telemetry,
  trips,
  voice,
  welcome,
  weather,
  webcams,
];

/**
 * Pairs of a name, such as "POST /svc/identify", and the operation behind it. Kept as a list
 * beside the map because it still holds both entries when two features use one name.
 */
const all = FEATURES.flatMap((feature) => Object.entries(feature));
/**
 * For a repeated name a Map keeps the last value, so the earlier operation would vanish without a
 * word. The check below relies on just that.
 */
export const operations = new Map(all);

/**
 * An entry that is no longer what the map holds under its name was overwritten by a later feature.
 * If two features both had "GET /tiles/", the first one's entry would differ from the map's and be
 * reported.
 */
const twice = all.filter(([name, operation]) => operations.get(name) !== operation);
// Thrown while the module loads, so a clash shows at once and not at the first request that gets
// the wrong answer.
if (twice.length) throw new Error(`Two features answer ${twice.map(([name]) => name).join(", ")}`);
