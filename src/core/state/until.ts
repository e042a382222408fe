import type { Source } from "./state";

/** Resolves once something holds that may change whenever one of the sources tells of a change. */
export function until(
  holds: () => boolean,
  ...sources: readonly Pick<Source<unknown>, "onChange">[]
): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      if (!holds()) return;
      for (const end of ends) end();
      resolve();
    };
    const ends = sources.map((source) => source.onChange(look));
    look();
  });
}
