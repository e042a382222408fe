/** A few short texts that no other app can read. Both script contexts see the same ones. */
export interface ProtectedStorage {
  /** Null when there is none. Rejects when it cannot be opened: that may pass, or last for ever. */
  getItem(name: string): Promise<string | null>;
  setItem(name: string, text: string): Promise<void>;
  /** Bytes that nobody can guess; the phone's script engine has no such source of its own. */
  randomBytes(count: number): Uint8Array;
}
