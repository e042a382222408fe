// What an announcement of a new area tells, and in which order.
import * as v from "valibot";
import { as, entriesOf } from "../core/checked";
import { KEYS } from "../core/config";
import { stored } from "../core/kept/stored";

/** The steps in their default order. */
const WF_KEYS = ["place", "district", "province", "objects"] as const;
export interface WorkflowItem {
  k: (typeof WF_KEYS)[number];
  on: boolean;
}
const StoredStep = v.object({ k: v.picklist(WF_KEYS), on: v.optional(v.unknown()) });

/** Each step once, in the given order; steps that are missing come last, switched on. */
export function sanitizeWorkflow(list: unknown): readonly WorkflowItem[] {
  const steps = new Map<WorkflowItem["k"], boolean>();
  for (const { k, on } of as(entriesOf(StoredStep))(list) ?? []) {
    if (!steps.has(k)) steps.set(k, on !== false);
  }
  for (const k of WF_KEYS) if (!steps.has(k)) steps.set(k, true);
  return [...steps].map(([k, on]) => ({ k, on }));
}

export const workflow = stored(
  KEYS.workflow,
  v.pipe(v.unknown(), v.transform(sanitizeWorkflow)),
  sanitizeWorkflow(null),
);
export const { read: getWorkflow, write: setWorkflow } = workflow;
