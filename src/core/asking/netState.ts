// Whether the app is online, and over what kind of connection.
import { network } from "../../platform/network";
import type { NetworkReport } from "../../platform/network.types";
import { createState } from "../state/state";

export type OnlineState = "online" | "offline" | "unknown";
export type NetKind = "wifi" | "cellular" | "other" | "unknown";

const state = createState<OnlineState>("unknown");
const kind = createState<NetKind>("unknown");
let unsubscribe: (() => void) | null = null;

/** The current online state; listeners hear of its changes, not of a change of the kind alone. */
export const { read, onChange } = state;
export const { read: readKind, onChange: onKindChange } = kind;

let count = 0;
state.onChange((next) => {
  if (next === "online") count++;
});
/** How often the network has come in this run: whoever waits longer after each failure begins anew then. */
export const returns = (): number => count;

function stateOf({ isInternetReachable, isConnected }: NetworkReport): OnlineState {
  const online = isInternetReachable ?? isConnected;
  if (online === null) return "unknown";
  return online ? "online" : "offline";
}

function kindOf({ type }: NetworkReport): NetKind {
  if (type === "wifi" || type === "cellular") return type;
  return type === "none" || type === "unknown" ? "unknown" : "other";
}

function take(report: NetworkReport): void {
  kind.set(kindOf(report));
  state.set(stateOf(report));
}

/** Asks the phone once; when it cannot tell, everything stays as it was. */
export async function check(): Promise<OnlineState> {
  try {
    take(await network.fetch());
  } catch {
    // The next report will tell.
  }
  return state.read();
}

/** Watches until `stop`; a second call changes nothing. */
export function start(): void {
  if (unsubscribe) return;
  unsubscribe = () => {};
  void check();
  try {
    unsubscribe = network.onChange(take);
  } catch {
    // The single check has to do.
  }
}

export function stop(): void {
  unsubscribe?.();
  unsubscribe = null;
}
