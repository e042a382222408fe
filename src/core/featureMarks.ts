// Counts which features people use.
import * as v from "valibot";
import { KEYS } from "./config";
import { createOutbox } from "./outbox";
import { ask } from "./server";

/** Names of features that were used. Any reply means taken. */
export const events = (features: readonly string[], extra?: object) =>
  ask(v.unknown(), { path: "/svc/event", fields: { features, ...extra } });

const marks = createOutbox({
  key: KEYS.features,
  entry: v.string(),
  send: async (features) => (await events(features)) !== null,
});
export const { flush, start } = marks;

export function mark(name: string): void {
  if (name) marks.add(name);
}
