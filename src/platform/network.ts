import NetInfo, { type NetInfoState } from "@react-native-community/netinfo";
import type { Network, NetworkReport } from "./network.types";

const TYPES = ["wifi", "cellular", "ethernet", "bluetooth", "vpn", "none", "unknown"] as const;

const reportOf = (state: NetInfoState): NetworkReport => ({
  isConnected: state.isConnected,
  isInternetReachable: state.isInternetReachable ?? null,
  type: TYPES.find((type) => type === state.type) ?? "other",
});

export const network: Network = {
  fetch: async () => reportOf(await NetInfo.fetch()),
  onChange: (listener) => NetInfo.addEventListener((state) => listener(reportOf(state))),
};
