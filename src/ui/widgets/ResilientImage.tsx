import { type ReactNode, useState } from "react";
import {
  Image,
  type ImageResizeMode,
  type ImageStyle,
  type StyleProp,
  View,
  type ViewStyle,
} from "react-native";

interface ResilientImageProps {
  uri?: string | null;
  /** Stands in for a missing `uri`, not for one that fails. */
  fallbackUri?: string | null;
  /** Shown when no picture can be. */
  fallbackComponent?: ReactNode;
  style?: StyleProp<ImageStyle>;
  resizeMode?: ImageResizeMode;
}

/** A picture that gives way when its address is missing or does not load. */
export function ResilientImage({
  uri,
  fallbackUri,
  fallbackComponent,
  style,
  resizeMode = "cover",
}: ResilientImageProps) {
  const [hasFailed, setFailed] = useState(false);
  const [triedUri, setTriedUri] = useState(uri);
  if (triedUri !== uri) {
    setTriedUri(uri);
    setFailed(false);
  }
  const address = uri || fallbackUri;
  if (address && !hasFailed) {
    return (
      <Image
        source={{ uri: address }}
        onError={() => setFailed(true)}
        resizeMode={resizeMode}
        style={style}
      />
    );
  }
  return fallbackComponent ?? <View style={style as StyleProp<ViewStyle>} />;
}
