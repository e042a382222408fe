import type { ComponentRef, Ref } from "react";
import type { ScrollView, ScrollViewProps } from "react-native";

/** A vertical scroll view that can be pulled down past its top. */
export interface RefreshScrollProps extends Omit<ScrollViewProps, "refreshControl" | "ref"> {
  ref?: Ref<ComponentRef<typeof ScrollView>>;
  /** Without it there is nothing to pull. */
  onRefresh?: () => void;
  /** The spinner shows while it is true. */
  refreshing: boolean;
  spinnerColor: string;
  spinnerBackground: string;
}
