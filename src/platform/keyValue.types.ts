/** Small texts by key: they survive restarts, and both script contexts see the same ones. */
export interface KeyValue {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, text: string): Promise<void>;
  removeItem(key: string): Promise<void>;
}
