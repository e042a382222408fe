import type { ComponentRef, Ref } from "react";
import type { ScrollView, ScrollViewProps } from "react-native";
import type { RefreshProps } from "./refresh.types";

/** A vertical scroll view that can be pulled down past its top. */
export interface RefreshScrollProps extends Omit<ScrollViewProps, "refreshControl" | "ref">, RefreshProps {
  ref?: Ref<ComponentRef<typeof ScrollView>>;
}
