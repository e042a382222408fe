// Counts which features people use.
import * as v from "valibot";
import { AnyRecord } from "./checked";
import { KEYS } from "./config";
import type { Person } from "./identity";
import { createOutbox } from "./outbox";
import { ask, failed } from "./server";

/** Names of features that were used. Any reply means taken. */
export const events = (features: readonly string[], who?: Person) =>
  ask(AnyRecord, { path: "/svc/event", fields: { features }, as: who });

const marks = createOutbox({
  key: KEYS.features,
  entry: v.string(),
  send: async (features, who) => !failed(await events(features, who)),
});
export const { flush, start } = marks;

export function mark(name: string): void {
  if (name) marks.add(name);
}
