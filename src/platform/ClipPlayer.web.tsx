import Hls from "hls.js";
import { useEffect, useEffectEvent, useRef } from "react";
import { View } from "react-native";
import { begun } from "./browser/phone";
import type { ClipPlayerProps } from "./ClipPlayer.types";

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
    const isStream = /\.m3u8($|\?)/.test(uri);
    if (!isStream || !Hls.isSupported()) {
      element.src = uri;
      return;
    }
    const stream = new Hls();
    stream.on(Hls.Events.ERROR, (_, { fatal }) => {
      if (fatal) fail();
    });
    stream.loadSource(uri);
    stream.attachMedia(element);
    return () => stream.destroy();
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
          if (held) video.current?.pause();
          onPlaying?.(true);
        }}
        onPause={() => onPlaying?.(false)}
        style={{ width: "100%", height: "100%", objectFit: fit }}
      />
    </View>
  );
}
