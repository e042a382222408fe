/** What the system says of one permission. */
export interface Permission {
  granted: boolean;
  /** False once the system no longer shows its question; then only the app's settings page helps. */
  canAskAgain: boolean;
  status: "granted" | "denied" | "undetermined";
}
