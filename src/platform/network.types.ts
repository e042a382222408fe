/** What the phone says of its connection; null where it cannot tell. */
export interface NetworkReport {
  isConnected: boolean | null;
  isInternetReachable: boolean | null;
  type: "wifi" | "cellular" | "ethernet" | "bluetooth" | "vpn" | "none" | "unknown" | "other";
}

export interface Network {
  /** May reject. */
  fetch(): Promise<NetworkReport>;
  onChange(listener: (report: NetworkReport) => void): () => void;
}
