// The browser's storage of whatever was loaded, by its address. Where there is none, as in Node, one of the same
// shape lives on the global object, as that of texts does.

export interface WebCache {
  get(url: string): Promise<Blob | undefined>;
  /** Rejects when there is no room. */
  put(url: string, content: Blob): Promise<void>;
  delete(url: string): Promise<void>;
  /** Those that came first are first. */
  urls(): Promise<string[]>;
}

interface WebCaches {
  open(name: string): Promise<WebCache>;
  /** In whichever cache it lies. */
  find(url: string): Promise<Blob | undefined>;
  delete(name: string): Promise<void>;
}

const inBrowser: WebCaches = {
  async open(name) {
    const cache = await caches.open(name);
    return {
      get: async (url) => (await cache.match(url))?.blob(),
      put: (url, content) => cache.put(url, new Response(content)),
      delete: async (url) => void (await cache.delete(url)),
      urls: async () => (await cache.keys()).map(({ url }) => url),
    };
  },
  find: async (url) => (await caches.match(url))?.blob(),
  delete: async (name) => void (await caches.delete(name)),
};

const SHARED = Symbol.for("trovik.webCaches");
type Named = Map<string, Map<string, Blob>>;

function inMemory(): WebCaches {
  const shared = globalThis as { [SHARED]?: Named };
  shared[SHARED] ??= new Map();
  const named = shared[SHARED];
  return {
    async open(name) {
      const cache = named.get(name) ?? new Map<string, Blob>();
      named.set(name, cache);
      return {
        get: async (url) => cache.get(url),
        put: async (url, content) => void cache.set(url, content),
        delete: async (url) => void cache.delete(url),
        urls: async () => [...cache.keys()],
      };
    },
    find: async (url) => [...named.values()].find((cache) => cache.has(url))?.get(url),
    delete: async (name) => void named.delete(name),
  };
}

export const webCaches: WebCaches = typeof caches === "undefined" ? inMemory() : inBrowser;

/** For tests: as on a new phone. */
export const clearMemoryCaches = (): void => (globalThis as { [SHARED]?: Named })[SHARED]?.clear();
