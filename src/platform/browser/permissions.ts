// What the person with the simulated phone makes of the system's questions. One word per permission,
// kept over a reload as a phone keeps it:
//
//   "ask"      not asked yet, will be allowed (how a new phone starts)
//   "granted"  allowed
//   "refuse"   not asked yet, will be refused
//   "refused"  refused once, will be refused again; after that the system asks no more
//   "blocked"  refused for good
import type { Permission } from "../permission.types";
import { controls, happened, startOption } from "./phone";
import { webStorage } from "./webStorage";

const AFTER_ASKING = {
  ask: "granted",
  granted: "granted",
  refuse: "refused",
  refused: "blocked",
  blocked: "blocked",
} as const;

export type PermissionWord = keyof typeof AFTER_ASKING;

const PREFIX = "permission:";
const isWord = (text: string | null): text is PermissionWord =>
  text !== null && Object.hasOwn(AFTER_ASKING, text);

function read(name: string): PermissionWord {
  const word = webStorage().getItem(PREFIX + name);
  return isWord(word) ? word : "ask";
}

export const permissions = controls("permissions", {
  read,
  set(name: string, word: PermissionWord): void {
    if (!isWord(word)) throw new Error(`No such permission word: ${word}`);
    webStorage().setItem(PREFIX + name, word);
  },
});

const permissionOf = (word: PermissionWord): Permission => ({
  granted: word === "granted",
  canAskAgain: word !== "blocked",
  status: word === "granted" ? "granted" : word === "ask" || word === "refuse" ? "undetermined" : "denied",
});

/** A permission that the page's address can set under the same name, such as ?location=blocked. */
export function simulatedPermission(name: string) {
  const start = startOption(name);
  if (isWord(start)) permissions.set(name, start);
  return {
    isGranted: () => read(name) === "granted",
    get: async () => permissionOf(read(name)),
    async request() {
      const before = read(name);
      const answer = AFTER_ASKING[before];
      permissions.set(name, answer);
      if (before !== "granted" && before !== "blocked")
        happened("asked", { permission: name, granted: answer === "granted" });
      return permissionOf(answer);
    },
  };
}
