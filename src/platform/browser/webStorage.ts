// The browser's storage of texts. Where there is none, as in Node, a store of the same shape lives
// on the global object, so that two instances of the module tree share it like two script contexts. An instance
// keeps to the store that it found there: tests put another in its place to load one on a second phone.

const SHARED = Symbol.for("trovik.webStorage");

export class MemoryStorage implements Storage {
  private readonly texts = new Map<string, string>();
  get length(): number {
    return this.texts.size;
  }
  key(index: number): string | null {
    return [...this.texts.keys()][index] ?? null;
  }
  getItem(key: string): string | null {
    return this.texts.get(key) ?? null;
  }
  setItem(key: string, text: string): void {
    this.texts.set(key, text);
  }
  removeItem(key: string): void {
    this.texts.delete(key);
  }
  clear(): void {
    this.texts.clear();
  }
}

function inMemory(): Storage {
  const shared = globalThis as { [SHARED]?: Storage };
  shared[SHARED] ??= new MemoryStorage();
  return shared[SHARED];
}
const ofThisRun = typeof document === "undefined" ? inMemory() : null;

export const webStorage = (): Storage => ofThisRun ?? window.localStorage;

/** The keys that begin with a prefix, without it. */
export function storedUnder(prefix: string): string[] {
  const storage = webStorage();
  const names: string[] = [];
  for (let index = 0; index < storage.length; index++) {
    const key = storage.key(index);
    if (key?.startsWith(prefix)) names.push(key.slice(prefix.length));
  }
  return names;
}
