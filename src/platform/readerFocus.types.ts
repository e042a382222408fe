import type { ComponentRef } from "react";
import type { View } from "react-native";

/**
 * Leads a screen reader, and the keyboard in a browser, to the heading of what just came to the front.
 * Gives the function that leads them back to where they were. Either way the on-screen keyboard goes
 * with the field that it wrote into.
 */
export type TakeReader = (view: ComponentRef<typeof View> | null) => () => void;
