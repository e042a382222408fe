// Every operation of the stand-in server, one file per feature.
import type { Operations } from "../operation.ts";
import { identity } from "./identity.ts";
import { telemetry } from "./telemetry.ts";

export const operations: Operations = { ...identity, ...telemetry };
