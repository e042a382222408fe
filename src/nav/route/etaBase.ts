// What the first route to a destination promised, to compare with on arrival.
import * as v from "valibot";
import { KEYS } from "../../core/config";
import { stored } from "../../core/kept/stored";

const EtaBase = v.object({
  /** When it was planned, for how many minutes and kilometres. */
  at: v.number(),
  min: v.number(),
  km: v.number(),
  /** How often the route was planned anew, and how often it was left. */
  rr: v.number(),
  off: v.number(),
});
export type EtaBase = v.InferOutput<typeof EtaBase>;

const base = stored<EtaBase | null>(KEYS.etaBase, EtaBase, null);

export const { read: etaRead, remove: etaClear } = base;
export const etaBegin = (first: Pick<EtaBase, "at" | "min" | "km">): Promise<unknown> =>
  base.change((known) => known ?? { ...first, rr: 0, off: 0 });
export const etaBump = (counter: "rr" | "off"): Promise<unknown> =>
  base.change((known) => known && { ...known, [counter]: known[counter] + 1 });
