// Every operation of the stand-in server, one file per feature.
import type { Operations } from "../operation.ts";
import { drives } from "./drives.ts";
import { identity } from "./identity.ts";
import { map } from "./map.ts";
import { mapPoints } from "./mapPoints.ts";
import { reports } from "./reports.ts";
import { routes } from "./routes.ts";
import { search } from "./search.ts";
import { telemetry } from "./telemetry.ts";
import { voice } from "./voice.ts";

const FEATURES: readonly Operations[] = [
  drives,
  identity,
  map,
  mapPoints,
  reports,
  routes,
  search,
  telemetry,
  voice,
];

const all = FEATURES.flatMap((feature) => Object.entries(feature));
export const operations = new Map(all);

const twice = all.filter(([name, operation]) => operations.get(name) !== operation);
if (twice.length) throw new Error(`Two features answer ${twice.map(([name]) => name).join(", ")}`);
