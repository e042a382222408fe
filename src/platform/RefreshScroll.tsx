/*
 * Hands the four refresh props to refreshControl and the rest to the native scroll view, which
 * gets the result as its refreshControl.
 */
import { ScrollView } from "react-native";
import type { RefreshScrollProps } from "./RefreshScroll.types";
import { refreshControl } from "./refreshControl";

export function RefreshScroll({
  onRefresh,
  refreshing,
  spinnerColor,
  spinnerBackground,
  ...props
}: RefreshScrollProps) {
  return (
    <ScrollView
      {...props}
      refreshControl={refreshControl({ onRefresh, refreshing, spinnerColor, spinnerBackground })}
    />
  );
}
