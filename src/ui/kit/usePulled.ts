import { useState } from "react";

/** For a `List` that is loaded again when it is pulled down: spread what it gives. */
export function usePulled({ load }: { load(): Promise<unknown> }) {
  const [refreshing, setRefreshing] = useState(false);
  const onRefresh = (): void => {
    setRefreshing(true);
    void load().finally(() => setRefreshing(false));
  };
  return { refreshing, onRefresh };
}
