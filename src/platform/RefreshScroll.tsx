import { RefreshControl, ScrollView } from "react-native";
import type { RefreshScrollProps } from "./RefreshScroll.types";

export function RefreshScroll({
  onRefresh,
  refreshing,
  spinnerColor,
  spinnerBackground,
  ...props
}: RefreshScrollProps) {
  const canPull = onRefresh !== undefined;
  return (
    <ScrollView
      {...props}
      // There from the start: it lies around the content, which would be built anew if it came later.
      refreshControl={
        <RefreshControl
          enabled={canPull}
          refreshing={canPull && refreshing}
          onRefresh={onRefresh}
          colors={[spinnerColor]}
          progressBackgroundColor={spinnerBackground}
        />
      }
    />
  );
}
