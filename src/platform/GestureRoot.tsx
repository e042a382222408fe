/** Stands once around the whole app: without it the phone recognises no gestures. */
export { GestureHandlerRootView as GestureRoot } from "react-native-gesture-handler";
