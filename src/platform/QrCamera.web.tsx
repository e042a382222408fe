/*
 * Plays the camera's stream in a video element and, on a timer, copies the current frame to a
 * canvas that is never shown, where jsQR looks for a code. Camera and timer start on mounting and
 * end together on unmounting.
 */
import type jsQR from "jsqr";
import { useEffect, useRef } from "react";
import { View } from "react-native";
import { openCamera } from "./browser/camera";
import type { QrCameraProps } from "./QrCamera.types";

const LOOK_EVERY_MS = 250;
const PICTURE = { width: "100%", height: "100%", objectFit: "cover" } as const;

/** Reads what a camera really shows: that of the computer, or the made-up one. */
export function QrCamera({ onCode, style }: QrCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  // The effect below runs once, so it reaches the newest onCode through this ref instead of
  // opening the camera again for each new function.
  const listener = useRef(onCode);
  useEffect(() => {
    listener.current = onCode;
  });
  useEffect(() => {
    const camera = openCamera("back", false);
    void camera.stream.then((stream) => {
      if (video.current) video.current.srcObject = stream;
    });
    let read: typeof jsQR | undefined;
    // It is large, and comes with the first camera.
    void import("jsqr").then((reader) => {
      read = reader.default;
    });
    const canvas = document.createElement("canvas");
    const context = canvas.getContext("2d", { willReadFrequently: true });
    const timer = setInterval(() => {
      const seen = video.current;
      // The width is 0 until the video knows its size, and an empty canvas has no pixels to read.
      if (!context || !seen?.videoWidth) return;
      canvas.width = seen.videoWidth;
      canvas.height = seen.videoHeight;
      context.drawImage(seen, 0, 0);
      const { data, width, height } = context.getImageData(0, 0, canvas.width, canvas.height);
      // Until the reader has loaded, frames pass unread.
      const code = read?.(data, width, height);
      if (code?.data) listener.current(code.data);
    }, LOOK_EVERY_MS);
    return () => {
      clearInterval(timer);
      camera.close();
    };
  }, []);
  return (
    <View style={style}>
      <video ref={video} autoPlay muted playsInline style={PICTURE} />
    </View>
  );
}
