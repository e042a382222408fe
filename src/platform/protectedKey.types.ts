export interface ProtectedKey {
  /**
   * The key that secrets are encrypted with before they reach the key-value store: 32 bytes, made
   * once per installation and kept where no other app can read them. Both script contexts get the same.
   */
  read(): Promise<Uint8Array>;
  /** Bytes that nobody can guess; the phone's script engine has no such source of its own. */
  randomBytes(count: number): Uint8Array;
}
