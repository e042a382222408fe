/*
 * Asks NetInfo about the connection, once or through a listener, and turns both kinds of answer
 * into the same report. So a caller can treat the two alike and take null for "not known".
 */
import NetInfo, { type NetInfoState } from "@react-native-community/netinfo";
import type { Network, NetworkReport } from "./network.types";

const TYPES = ["wifi", "cellular", "ethernet", "bluetooth", "vpn", "none", "unknown"] as const;
const NOT_KNOWN_YET: NetworkReport = { isConnected: null, isInternetReachable: null, type: "unknown" };

function reportOf({ isConnected, isInternetReachable, type }: NetInfoState): NetworkReport {
  // Until the phone has looked for the first time the library says no to everything.
  if (type === "unknown" && !isInternetReachable) return NOT_KNOWN_YET;
  // An undefined reachability becomes null, and a type outside the list, such as "wimax", becomes
  // "other".
  return {
    isConnected,
    isInternetReachable: isInternetReachable ?? null,
    type: TYPES.find((known) => known === type) ?? "other",
  };
}

export const network: Network = {
  fetch: async () => reportOf(await NetInfo.fetch()),
  onChange: (listener) => NetInfo.addEventListener((state) => listener(reportOf(state))),
};
