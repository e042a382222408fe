/** Small texts by key: they survive restarts, and both script contexts see the same ones. */
export interface KeyValue {
  /** Null for an empty text, too. */
  getItem(key: string): Promise<string | null>;
  setItem(key: string, text: string): Promise<void>;
  removeItem(key: string): Promise<void>;
}
