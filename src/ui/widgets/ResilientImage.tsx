import { type ReactNode, useState } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { Picture } from "../../platform/Picture";
import type { PictureProps } from "../../platform/Picture.types";

interface ResilientImageProps extends Pick<PictureProps, "headers" | "resizeMode" | "style"> {
  uri?: string | null;
  /** Stands in for a missing `uri`, not for one that fails. */
  fallbackUri?: string | null;
  /** Shown when no picture can be. */
  fallbackComponent?: ReactNode;
  /** What a screen reader calls it; without one it is a mere ornament. */
  label?: string;
}

/** A picture that gives way when its address is missing or does not load. */
export function ResilientImage({
  uri,
  headers,
  fallbackUri,
  fallbackComponent,
  style,
  resizeMode,
  label,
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
      <Picture
        uri={address}
        headers={uri ? headers : undefined}
        alt={label}
        onError={() => setFailed(true)}
        resizeMode={resizeMode}
        style={style}
      />
    );
  }
  return fallbackComponent ?? <View style={style as StyleProp<ViewStyle>} />;
}
