/*
 * Plays a clip through the player that `useVideoPlayer` gives for the address. Effects push
 * `muted`, `playing` and `held` into the player; its events come back through listeners to the
 * owner's callbacks.
 */
import { useVideoPlayer, VideoView } from "expo-video";
import { useEffect, useEffectEvent } from "react";
import type { ClipPlayerProps } from "./ClipPlayer.types";

const FULL_SCREEN = { enable: true };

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
  const player = useVideoPlayer(uri, (its) => {
    its.loop = false;
    its.audioMixingMode = "mixWithOthers";
  });
  useEffect(() => {
    player.muted = muted;
  }, [player, muted]);
  useEffect(() => {
    if (playing && !held) player.play();
    else player.pause();
  }, [player, playing, held]);
  // As an effect event it sees the newest `held` and `onPlaying`, so the listeners stay subscribed
  // until the player itself changes.
  const tell = useEffectEvent((isPlaying: boolean) => {
    // A start from the native controls changes no prop, so the effect above would not run again to
    // stop it.
    if (isPlaying && held) player.pause();
    onPlaying?.(isPlaying);
  });
  const fail = useEffectEvent(() => onError?.());
  useEffect(() => {
    const subscriptions = [
      player.addListener("playingChange", ({ isPlaying }) => tell(isPlaying)),
      player.addListener("statusChange", ({ status }) => {
        if (status === "error") fail();
      }),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [player]);
  return (
    <VideoView
      player={player}
      nativeControls={controls}
      fullscreenOptions={FULL_SCREEN}
      // Android does not say whether a usual one is seen in front of the map, or behind it.
      surfaceType="textureView"
      contentFit={fit}
      style={style}
    />
  );
}
