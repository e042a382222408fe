// Counts which features people use.
import * as v from "valibot";
import { ask, failed } from "./asking/server";
import { createSmallNews } from "./asking/smallNews";
import { AnyReply } from "./checked";
import { KEYS } from "./config";
import type { Person } from "./who/identity";

/** Names of features that were used. Any reply means taken. */
export const events = (features: readonly string[], who?: Person) =>
  ask(AnyReply, { path: "/svc/event", fields: { features }, as: who });

const marks = createSmallNews({
  key: KEYS.features,
  entry: v.string(),
  send: async (features, who) => !failed(await events(features, who)),
});
export const { flush, start } = marks;

export function mark(name: string): void {
  if (name) marks.add(name);
}
