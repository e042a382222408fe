import type { ImageStyle, StyleProp } from "react-native";

export interface PictureProps {
  uri: string;
  /** Sent with the request for it. */
  headers?: Readonly<Record<string, string>>;
  /** What a screen reader calls it; without one it is a mere ornament. */
  alt?: string;
  /** It fills its frame and is cropped, or is seen whole. */
  resizeMode?: "cover" | "contain";
  onError?: () => void;
  style?: StyleProp<ImageStyle>;
}
