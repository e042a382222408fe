// Every operation of the stand-in server, one file per feature.
import type { Operations } from "../operation.ts";
import { drives } from "./drives.ts";
import { identity } from "./identity.ts";
import { map } from "./map.ts";
import { telemetry } from "./telemetry.ts";
import { voice } from "./voice.ts";

export const operations: Operations = { ...drives, ...identity, ...map, ...telemetry, ...voice };
