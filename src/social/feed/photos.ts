// The photos of posts. The server shows them only to whom their post is shown, so each is fetched in the user's
// name, once, and kept on the phone.

import { add } from "../../core/asking/netusage";
import { API_BASE } from "../../core/config";
import { createFileCache } from "../../core/kept/fileCache";
import { readIdentity } from "../../core/kept/storage";
import { createListeners } from "../../core/state/listeners";
import type { Readable } from "../../core/state/state";
import { identHeaders } from "../../core/who/identity";

/** Where the file lies once it is there; before that nothing, or why it did not come. */
export type PhotoState = { path: string } | "busy" | "failed" | undefined;

const LIMIT_MS = 60_000;
const cache = createFileCache({
  folder: "social-photos",
  most: 120,
  minBytes: 1,
  limitMs: LIMIT_MS,
  tag: "socialPhotos",
});

let states = new Map<string, PhotoState>();
const listeners = createListeners();

const nameOf = (id: string): string => `${id.replace(/\W/g, "")}.jpg`;

/** One photo, for whoever shows it. */
export const photoOf = (id: string): Readable<PhotoState> => ({
  read: () => states.get(id),
  onChange: listeners.add,
});

/** Brings the photo if it is not there; one that failed is tried again. */
export async function ensure(id: string): Promise<void> {
  const state = states.get(id);
  if (!id || state === "busy" || typeof state === "object") return;
  const its = states;
  const set = (next: PhotoState) => {
    its.set(id, next);
    listeners.tell();
  };
  const kept = cache.kept(nameOf(id));
  if (kept) return set({ path: kept });
  set("busy");
  await readIdentity();
  // Somebody else may use the app by now.
  if (its !== states) return;
  const fetched = await cache.fetch(
    `${API_BASE}/svc/sph/${encodeURIComponent(id)}`,
    nameOf(id),
    identHeaders(),
  );
  if (fetched) add("other", fetched.sizeBytes);
  set(fetched ? { path: fetched.path } : "failed");
}

/** Its file cannot be shown. */
export function drop(id: string): void {
  const state = states.get(id);
  if (typeof state !== "object") return;
  cache.drop(state.path);
  states.set(id, "failed");
  listeners.tell();
}

/** Deletes the oldest photos beyond what the phone keeps. */
export function sweep(): void {
  const gone = new Set(cache.trim());
  for (const id of states.keys()) if (gone.has(nameOf(id))) states.delete(id);
}

/** Deletes all of them: they were shown to one account. */
export async function forget(): Promise<void> {
  // What is still on its way belongs to the former states, and tells nobody of the new ones.
  states = new Map();
  cache.clear();
  listeners.tell();
}
