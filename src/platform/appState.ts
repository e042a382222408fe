/*
 * Narrows React Native's app state to three names, for asking and for listening alike. Whatever is
 * neither active nor inactive, null included, counts as background.
 */
import { AppState as Native } from "react-native";
import type { AppState, AppStateName } from "./appState.types";

const nameOf = (state: string | null | undefined): AppStateName =>
  state === "active" || state === "inactive" ? state : "background";

export const appState: AppState = {
  current: () => nameOf(Native.currentState),
  onChange(listener) {
    const subscription = Native.addEventListener("change", (state) => listener(nameOf(state)));
    return () => subscription.remove();
  },
};
