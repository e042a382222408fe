import { SafeAreaProvider, useSafeAreaInsets } from "react-native-safe-area-context";
import type { Insets } from "./insets.types";

/** Stands once around the whole app. */
export const InsetsProvider = SafeAreaProvider;

export const useInsets: () => Insets = useSafeAreaInsets;
