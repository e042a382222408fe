/*
 * Plays a clip in the browser's own video element. One effect gives it its source, the address
 * itself or a stream through hls.js; a later one plays it while `playing` is true and `held` is
 * not, and pauses it in its cleanup. The element's events carry starts, pauses and errors back to
 * the owner.
 */
import type Hls from "hls.js";
import { useEffect, useEffectEvent, useRef } from "react";
import { View } from "react-native";
import { begun } from "./browser/phone";
import type { ClipPlayerProps } from "./ClipPlayer.types";

/** Gives the function that ends it. What plays live streams is large: it comes with the first of them. */
function playStream(element: HTMLVideoElement, uri: string, onError: () => void): () => void {
  let stream: Hls | undefined;
  let isOver = false;
  import("hls.js").then(({ default: Player }) => {
    // The import may arrive after the cleanup has run; a player made then would never be
    // destroyed.
    if (isOver) return;
    if (!Player.isSupported()) {
      element.src = uri;
      return;
    }
    stream = new Player();
    // hls.js also reports errors that do not end playback; those stay untold.
    stream.on(Player.Events.ERROR, (_, { fatal }) => {
      if (fatal) onError();
    });
    stream.loadSource(uri);
    stream.attachMedia(element);
  }, onError);
  return () => {
    isOver = true;
    stream?.destroy();
  };
}

export function ClipPlayer({
  uri,
  playing,
  held = false,
  onPlaying,
  onError,
  muted = false,
  controls = false,
  fit = "contain",
  style,
}: ClipPlayerProps) {
  const video = useRef<HTMLVideoElement>(null);
  const fail = useEffectEvent(() => onError?.());
  useEffect(() => {
    const element = video.current;
    if (!element) return;
    // The ending may be followed by a query: `a.m3u8?x=1` is a stream, `a.m3u8.mp4` is not.
    if (/\.m3u8($|\?)/.test(uri)) return playStream(element, uri, () => fail());
    element.src = uri;
    return;
  }, [uri]);
  useEffect(() => {
    const element = video.current;
    if (!element || !playing || held) return;
    const event = begun("clip", { uri, muted });
    // A browser that waits for a finger first leaves it standing, with its controls.
    element.play().catch(() => undefined);
    return () => {
      element.pause();
      event["ended"] = true;
    };
  }, [uri, playing, held, muted]);
  return (
    <View style={style}>
      <video
        ref={video}
        muted={muted}
        controls={controls}
        playsInline
        onError={fail}
        onPlay={() => {
          // A start from the controls changes no prop, so the effect would not stop it.
          if (held) video.current?.pause();
          onPlaying?.(true);
        }}
        onPause={() => onPlaying?.(false)}
        style={{ width: "100%", height: "100%", objectFit: fit }}
      />
    </View>
  );
}
