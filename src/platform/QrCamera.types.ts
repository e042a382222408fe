import type { StyleProp, ViewStyle } from "react-native";

/** What the back camera sees. Needs the right to use it. */
export interface QrCameraProps {
  /** The text of each QR code; the same one comes again for as long as the camera sees it. */
  onCode(text: string): void;
  style?: StyleProp<ViewStyle>;
}
