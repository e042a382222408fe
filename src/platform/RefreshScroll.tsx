import { RefreshControl, ScrollView } from "react-native";
import type { RefreshScrollProps } from "./RefreshScroll.types";

export function RefreshScroll({
  onRefresh,
  refreshing,
  spinnerColor,
  spinnerBackground,
  ...props
}: RefreshScrollProps) {
  const control = onRefresh && (
    <RefreshControl
      refreshing={refreshing}
      onRefresh={onRefresh}
      colors={[spinnerColor]}
      progressBackgroundColor={spinnerBackground}
    />
  );
  return <ScrollView {...props} refreshControl={control} />;
}
