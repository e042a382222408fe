// Where on the screen the map shows the driver before the overlays that decide it are drawn: where it did last
// time. A map that moved only then would jump, and would have loaded tiles in vain.
import * as v from "valibot";
import { KEYS } from "../core/config";
import { stored } from "../core/kept/stored";

const points = v.optional(v.pipe(v.number(), v.finite(), v.minValue(0)));

export const lastInset = stored<{ top?: number | undefined; bottom?: number | undefined }>(
  KEYS.mapInset,
  v.object({ top: points, bottom: points }),
  {},
);
