import { isWithin } from "../elapsed";
import type { Source } from "../state/state";

/** Whether a source has told something in the last `lastsMs`: what it told before may no longer be so. */
export function heardWithin(lastsMs: number, from: Pick<Source<unknown>, "onChange">): Source<boolean> {
  let heardAtMs = 0;
  const read = (): boolean => isWithin(lastsMs, heardAtMs);
  return {
    read,
    onChange(listener) {
      let timer: ReturnType<typeof setTimeout> | undefined;
      const end = from.onChange(() => {
        heardAtMs = Date.now();
        clearTimeout(timer);
        timer = setTimeout(() => listener(read()), lastsMs);
        listener(true);
      });
      return () => {
        clearTimeout(timer);
        end();
      };
    },
  };
}
