import { useVideoPlayer, VideoView } from "expo-video";
import { useEffect, useRef } from "react";
import type { ClipPlayerProps } from "./ClipPlayer.types";

const FULL_SCREEN = { enable: true };

export function ClipPlayer({
  uri,
  playing,
  onPlaying,
  muted = false,
  controls = false,
  fit = "contain",
  style,
}: ClipPlayerProps) {
  const player = useVideoPlayer(uri, (its) => {
    its.loop = false;
    its.audioMixingMode = "mixWithOthers";
  });
  useEffect(() => {
    player.muted = muted;
  }, [player, muted]);
  useEffect(() => {
    if (playing) player.play();
    else player.pause();
  }, [player, playing]);
  const listener = useRef(onPlaying);
  useEffect(() => {
    listener.current = onPlaying;
  });
  useEffect(() => {
    const subscription = player.addListener("playingChange", ({ isPlaying }) =>
      listener.current?.(isPlaying),
    );
    return () => subscription.remove();
  }, [player]);
  return (
    <VideoView
      player={player}
      nativeControls={controls}
      fullscreenOptions={FULL_SCREEN}
      contentFit={fit}
      style={style}
    />
  );
}
