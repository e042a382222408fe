// Counts which features people use.
import * as v from "valibot";
import { AnyRecord } from "./checked";
import { KEYS } from "./config";
import { createOutbox } from "./outbox";
import { ask, failed } from "./server";

/** Names of features that were used. Any reply means taken. */
export const events = (features: readonly string[], extra?: object) =>
  ask(AnyRecord, { path: "/svc/event", fields: { features, ...extra } });

const marks = createOutbox({
  key: KEYS.features,
  entry: v.string(),
  send: async (features) => !failed(await events(features)),
});
export const { flush, start } = marks;

export function mark(name: string): void {
  if (name) marks.add(name);
}
