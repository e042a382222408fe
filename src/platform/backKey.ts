import { BackHandler } from "react-native";
import { addBackHandler, pressBack } from "./backHandlers";
import type { BackKey } from "./backKey.types";

let isListening = false;

export const backKey: BackKey = {
  onBack(handler, isLastResort) {
    if (!isListening) BackHandler.addEventListener("hardwareBackPress", pressBack);
    isListening = true;
    return addBackHandler(handler, isLastResort);
  },
  // Despite its name: the activity goes to the background then (app.config.ts).
  leaveApp: () => BackHandler.exitApp(),
};
