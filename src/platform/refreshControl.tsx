import { RefreshControl } from "react-native";
import type { RefreshProps } from "./refresh.types";

/** The phone's own pull to refresh, for a scroll view that takes it. */
export function refreshControl({ onRefresh, refreshing, spinnerColor, spinnerBackground }: RefreshProps) {
  const canPull = onRefresh !== undefined;
  return (
    <RefreshControl
      // There from the start: it lies around the content, which would be built anew if it came later.
      enabled={canPull}
      refreshing={canPull && refreshing}
      onRefresh={onRefresh}
      colors={[spinnerColor]}
      progressBackgroundColor={spinnerBackground}
    />
  );
}
