import type { Readable, Source } from "./state";

type Values<S extends readonly Readable<unknown>[]> = {
  [K in keyof S]: S[K] extends Readable<infer T> ? T : never;
};

/**
 * A source made of others. Its value is made when it is asked for, and anew only after one of the others has
 * another one; listeners hear of it only when it is another value, too.
 */
export function derive<const S extends readonly Readable<unknown>[], T>(
  from: S,
  make: (...values: Values<S>) => T,
): Source<T> {
  let last: { values: readonly unknown[]; made: T } | null = null;

  function read(): T {
    const values = from.map((source) => source.read());
    const isKnown = last?.values.every((value, n) => Object.is(value, values[n]));
    if (!last || !isKnown) last = { values, made: make(...(values as Values<S>)) };
    return last.made;
  }

  return {
    read,
    onChange(listener) {
      let told = read();
      const tell = () => {
        const next = read();
        if (Object.is(next, told)) return;
        told = next;
        listener(next);
      };
      const ends = from.map((source) => source.onChange(tell));
      return () => {
        for (const end of ends) end();
      };
    },
  };
}
