import { registerRootComponent } from "expo";
import type { ComponentType } from "react";

/** Makes a component the app's screen. A context that only runs the background task never shows it. */
export function registerApp(root: ComponentType): void {
  registerRootComponent(root);
}
