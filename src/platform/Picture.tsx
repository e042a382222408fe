import { Image } from "react-native";
import type { PictureProps } from "./Picture.types";

export function Picture({ uri, headers, ...rest }: PictureProps) {
  return (
    <Image
      {...rest}
      source={{ uri, headers }}
      // Decoded as large as the file, a camera's picture takes some 50 MB however small it is shown.
      resizeMethod="resize"
    />
  );
}
