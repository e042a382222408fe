/*
 * Films through expo-camera and gives its owner record and stop by the ref. Both wait for one
 * promise that the camera's ready event resolves.
 */
import { CameraView } from "expo-camera";
import { useImperativeHandle, useRef, useState } from "react";
import type { ClipCameraProps } from "./ClipCamera.types";

/** It refuses to record before it shows a picture. */
function createStart() {
  // A promise runs its function at once, so begin is already the real resolver when it is
  // returned.
  let begin = () => {};
  const hasBegun = new Promise<void>((resolve) => {
    begin = resolve;
  });
  return { hasBegun, begin };
}

export function ClipCamera({ ref, facing, style }: ClipCameraProps) {
  const camera = useRef<CameraView>(null);
  // One promise for the whole life of the component; a new one at each render might never be
  // resolved.
  const [start] = useState(createStart);
  useImperativeHandle(
    ref,
    () => ({
      async record({ maxSeconds }) {
        await start.hasBegun;
        const clip = await camera.current?.recordAsync({ maxDuration: maxSeconds });
        return clip?.uri ?? null;
      },
      async stop() {
        // A stop that follows an early record waits behind it, so it reaches a recording that has
        // been started.
        await start.hasBegun;
        camera.current?.stopRecording();
      },
    }),
    [start],
  );
  return (
    <CameraView
      ref={camera}
      mode="video"
      videoQuality="720p"
      facing={facing}
      onCameraReady={start.begin}
      style={style}
    />
  );
}
