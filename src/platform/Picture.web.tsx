/*
 * Shows a picture in the browser through a plain img element. An address that has no headers and
 * is no file goes straight to it; otherwise the bytes are fetched first and handed over as an
 * object URL. Until that is there, the frame stays empty. A failed fetch and an image that does
 * not load both end in onError.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { downloadedBytes } from "./files.web";
import type { PictureProps } from "./Picture.types";

type Headers = PictureProps["headers"];

async function bytesOf(uri: string, headers: Record<string, string>, signal: AbortSignal): Promise<Blob> {
  if (uri.startsWith("file:")) return downloadedBytes(uri);
  const reply = await fetch(uri, { headers, signal });
  // A fetch also succeeds for a 404, whose body would otherwise be taken for the picture.
  if (!reply.ok) throw new Error(`${uri}: ${reply.status}`);
  return reply.blob();
}

/** A browser sends no headers for a picture and knows no files, so some are fetched first. */
function useAddress(uri: string, headers: Headers, onError?: () => void): string | undefined {
  const [fetched, setFetched] = useState<{ uri: string; address: string }>();
  const fail = useEffectEvent(() => onError?.());
  const isFetched = headers !== undefined || uri.startsWith("file:");
  // As text, equal headers in a new object do not start another fetch. A file without headers
  // gives "{}", which still counts as asked.
  const asked = isFetched && JSON.stringify(headers ?? {});
  useEffect(() => {
    if (!asked) return;
    let address: string | undefined;
    const request = new AbortController();
    const { signal } = request;
    void bytesOf(uri, JSON.parse(asked) as Record<string, string>, signal)
      .then((bytes) => {
        // The cleanup has run by then, so an address made here would never be revoked.
        if (signal.aborted) return;
        address = URL.createObjectURL(bytes);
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
  if (!isFetched) return uri;
  // What was fetched for an earlier uri is held back while the new one loads.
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
