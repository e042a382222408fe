import { CameraView } from "expo-camera";
import { useImperativeHandle, useRef } from "react";
import type { ClipCameraProps } from "./ClipCamera.types";

export function ClipCamera({ ref, facing, style }: ClipCameraProps) {
  const camera = useRef<CameraView>(null);
  useImperativeHandle(
    ref,
    () => ({
      async record({ maxSeconds }) {
        const clip = await camera.current?.recordAsync({ maxDuration: maxSeconds });
        return clip?.uri ?? null;
      },
      async stop() {
        camera.current?.stopRecording();
      },
    }),
    [],
  );
  return <CameraView ref={camera} mode="video" videoQuality="720p" facing={facing} style={style} />;
}
