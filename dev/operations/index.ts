// Every operation of the stand-in server, one file per feature.
import type { Operations } from "../operation.ts";
import { drives } from "./drives.ts";
import { identity } from "./identity.ts";
import { map } from "./map.ts";
import { mapPoints } from "./mapPoints.ts";
import { routes } from "./routes.ts";
import { telemetry } from "./telemetry.ts";
import { trips } from "./trips.ts";
import { voice } from "./voice.ts";

const FEATURES: readonly Operations[] = [drives, identity, map, mapPoints, routes, telemetry, trips, voice];

const all = FEATURES.flatMap((feature) => Object.entries(feature));
export const operations = new Map(all);

const twice = all.filter(([name, operation]) => operations.get(name) !== operation);
if (twice.length) throw new Error(`Two features answer ${twice.map(([name]) => name).join(", ")}`);
