import { useEffect, useEffectEvent, useState } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import type { PictureProps } from "./Picture.types";

type Headers = PictureProps["headers"];

/** A browser sends no headers for a picture, so one that needs them is fetched first. */
function useAddress(uri: string, headers: Headers, onError?: () => void): string | undefined {
  const [fetched, setFetched] = useState<{ uri: string; address: string }>();
  const fail = useEffectEvent(() => onError?.());
  const asked = headers && JSON.stringify(headers);
  useEffect(() => {
    if (!asked) return;
    let address: string | undefined;
    const request = new AbortController();
    const { signal } = request;
    void fetch(uri, { headers: JSON.parse(asked) as HeadersInit, signal })
      .then(async (reply) => {
        if (!reply.ok) throw new Error(`${uri}: ${reply.status}`);
        address = URL.createObjectURL(await reply.blob());
        setFetched({ uri, address });
      })
      .catch(() => {
        if (!signal.aborted) fail();
      });
    return () => {
      request.abort();
      if (address) URL.revokeObjectURL(address);
    };
  }, [uri, asked]);
  if (!headers) return uri;
  return fetched?.uri === uri ? fetched.address : undefined;
}

export function Picture({ uri, headers, alt = "", resizeMode = "cover", onError, style }: PictureProps) {
  const address = useAddress(uri, headers, onError);
  return (
    <View style={[CROPPED, style as StyleProp<ViewStyle>]}>
      {address && (
        <img
          src={address}
          alt={alt}
          decoding="async"
          draggable={false}
          onError={onError}
          style={{ width: "100%", height: "100%", objectFit: resizeMode }}
        />
      )}
    </View>
  );
}

const CROPPED = { overflow: "hidden" } as const;
