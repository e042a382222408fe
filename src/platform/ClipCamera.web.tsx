/*
 * Films in the browser: an effect opens the camera for the chosen side and shows its stream, and
 * record feeds the same stream to a MediaRecorder. The refs carry the current camera and recorder
 * between the effect and the two methods.
 */
import { useEffect, useImperativeHandle, useRef } from "react";
import { View } from "react-native";
import { type OpenCamera, openCamera } from "./browser/camera";
import type { ClipCameraProps } from "./ClipCamera.types";

/** As a phone films; some browsers know only a format of their own. */
const MP4 = "video/mp4";
const PICTURE = { width: "100%", height: "100%", objectFit: "cover" } as const;

export function ClipCamera({ ref, facing, style }: ClipCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const camera = useRef<OpenCamera>(null);
  const recorder = useRef<MediaRecorder>(null);
  useEffect(() => {
    const its = openCamera(facing, true);
    camera.current = its;
    void its.stream.then((stream) => {
      // A stream may arrive after the side was changed or the view is gone; it must not replace
      // the newer picture.
      if (video.current && camera.current === its) video.current.srcObject = stream;
    });
    return () => {
      // Stopping before the camera closes lets onstop deliver what was filmed so far to whoever
      // awaits record.
      if (recorder.current?.state === "recording") recorder.current.stop();
      its.close();
    };
  }, [facing]);
  useImperativeHandle(
    ref,
    () => ({
      async record({ maxSeconds }) {
        const stream = await camera.current?.stream;
        if (!stream) return null;
        // Without MP4 the browser chooses the format, and the clip takes its type from the
        // recorder.
        const its = new MediaRecorder(stream, MediaRecorder.isTypeSupported(MP4) ? { mimeType: MP4 } : {});
        recorder.current = its;
        const parts: Blob[] = [];
        its.ondataavailable = ({ data }) => parts.push(data);
        return new Promise((resolve, reject) => {
          // The limit counts in milliseconds, so 15 seconds become 15000; a stop before that
          // clears it.
          const limit = setTimeout(() => its.stop(), maxSeconds * 1000);
          its.onerror = () => reject(new Error("The recording failed"));
          // The recorder hands over its last data before this event, so the parts are complete
          // here. An empty clip counts as none.
          its.onstop = () => {
            clearTimeout(limit);
            const clip = new Blob(parts, { type: its.mimeType });
            resolve(clip.size > 0 ? URL.createObjectURL(clip) : null);
          };
          its.start();
        });
      },
      async stop() {
        // The recording may not have begun yet.
        await camera.current?.stream;
        recorder.current?.stop();
      },
    }),
    [],
  );
  // The preview is muted, as browsers otherwise may refuse to play it unasked, and so that the
  // microphone does not pick up its own sound.
  return (
    <View style={style}>
      <video ref={video} autoPlay muted playsInline style={PICTURE} />
    </View>
  );
}
