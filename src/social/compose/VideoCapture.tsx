/*
 * Films one clip over the whole screen and hands its file and length to the caller. VideoCapture
 * owns the recording, while Camera holds the recorder, the side it films from and the countdown.
 * The first press of the shutter passes the recorder up to record, which waits for the file; the
 * second press stops the recorder and so lets that wait end. Closing marks the result as unwanted,
 * so a late file is dropped. The caller has to set visible to false in both onDone and onCancel.
 */
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { createLatest } from "../../core/asking/latest";
import { caught } from "../../core/navlog/record";
import { t } from "../../i18n/engine";
import { ClipCamera } from "../../platform/ClipCamera";
import type { ClipRecorder } from "../../platform/ClipCamera.types";
import { useInsets } from "../../platform/insets";
import { Btn, IconBtn, Sheet, Tap, Txt, WhileOpen } from "../../ui/kit";
import { FS, R, SP, TAP, usePalette, withAlpha } from "../../ui/theme";
import { useFilmingRight } from "./filmingRight";
import type { Clip } from "./socialVideo";

interface VideoCaptureProps {
  visible: boolean;
  maxSec: number;
  onCancel: () => void;
  onDone: (clip: Clip) => void;
}

/** The camera over the whole screen, to film one clip. A screen that comes over it does not end the clip. */
export function VideoCapture({ visible, maxSec, onCancel, onDone }: VideoCaptureProps) {
  const c = usePalette();
  const [isRecording, setRecording] = useState(false);
  const [clips] = useState(createLatest);

  const record = async (recorder: ClipRecorder) => {
    // Asked again after the wait, because the sheet may have been closed in between.
    const isWanted = clips.begin();
    setRecording(true);
    // The recorder gives only a uri, so the length is measured by the clock. With maxSec 60, a
    // file that arrives after 61,300 ms counts as 60,000.
    const startedMs = Date.now();
    try {
      const uri = await recorder.record({ maxSeconds: maxSec });
      // The phone takes a moment to write the file, which is not part of the clip.
      const durationMs = Math.min(Date.now() - startedMs, maxSec * 1000);
      // Without a uri nothing is handed on: the sheet stays open, and the user can film again.
      if (uri && isWanted()) onDone({ uri, durationMs });
    } catch (error) {
      caught("videoCapture.record")(error);
      // A failed recording closes the sheet as a cancel does, unless the user has closed it
      // already.
      if (isWanted()) onCancel();
    }
    // An abandoned recording that ends late must not switch off the sign of a newer one.
    if (isWanted()) setRecording(false);
  };
  /** Without its camera the recording ends, and nobody wants the clip. */
  const close = () => {
    clips.end();
    // This component stays mounted while the sheet is closed, so a flag left on would make the
    // next opening look as if it were already recording.
    setRecording(false);
    onCancel();
  };
  return (
    <Sheet fills open={visible} c={{ ...c, bg: "#000" }} onClose={close}>
      <WhileOpen>
        <Camera maxSec={maxSec} isRecording={isRecording} onRecord={record} onClose={close} />
      </WhileOpen>
    </Sheet>
  );
}

interface CameraProps {
  maxSec: number;
  isRecording: boolean;
  onRecord: (recorder: ClipRecorder) => Promise<void>;
  onClose: () => void;
}

function Camera({ maxSec, isRecording, onRecord, onClose }: CameraProps) {
  const c = usePalette();
  const insets = useInsets();
  // There are three cases. Until the answer is known, neither the camera nor the request is drawn
  // and the shutter is off; only a plain false brings up the request.
  const { isGranted, allow } = useFilmingRight();
  // Null until the camera is mounted; a press does nothing then.
  const recorder = useRef<ClipRecorder>(null);
  const [facing, setFacing] = useState<"back" | "front">("back");
  const leftSec = useCountdown(maxSec, isRecording);
  const press = () => {
    // Stopping does not deliver the clip itself. The record call that VideoCapture is waiting for
    // ends, and the clip is handed on from there.
    if (isRecording) void recorder.current?.stop().catch(caught("videoCapture.stop"));
    else if (recorder.current) void onRecord(recorder.current);
  };

  return (
    <View style={styles.screen} testID="camera">
      {isGranted && <ClipCamera ref={recorder} facing={facing} style={StyleSheet.absoluteFill} />}
      {isGranted === false && (
        <View style={styles.need}>
          <Txt center color="#fff">
            {t("sf_cam_need")}
          </Txt>
          <View>
            <Btn variant="primary" title={t("sf_cam_allow")} onPress={allow} testID="camera-allow" />
          </View>
        </View>
      )}
      <View style={[styles.bar, { top: insets.top + SP.s3 }]}>
        <IconBtn icon="x" label={t("sf_cam_close")} color="#fff" onPress={onClose} style={styles.dim} />
        <View style={[styles.pill, { backgroundColor: isRecording ? c.danger : DIM }]}>
          <Txt size={FS.md} weight="800" color="#fff" testID="camera-left">
            {leftSec}
          </Txt>
        </View>
        <IconBtn
          icon="camera"
          label={t("sf_cam_flip")}
          color="#fff"
          // It would end the clip.
          disabled={isRecording}
          onPress={() => setFacing(facing === "back" ? "front" : "back")}
          style={styles.dim}
        />
      </View>
      <View style={[styles.foot, { bottom: insets.bottom + SP.s6 }]}>
        <Tap
          label={t(isRecording ? "sf_cam_stop" : "sf_cam_start")}
          disabled={!isGranted}
          onPress={press}
          style={[styles.shutter, !isGranted && styles.disabled]}
          testID="camera-shutter"
        >
          <View style={[isRecording ? styles.square : styles.circle, { backgroundColor: c.danger }]} />
        </Tap>
      </View>
    </View>
  );
}

/** Whole seconds that are left. */
function useCountdown(fromSec: number, isRunning: boolean): number {
  const [passedSec, setPassedSec] = useState(0);
  useEffect(() => {
    if (!isRunning) return;
    const timer = setInterval(() => setPassedSec((passed) => passed + 1), 1000);
    return () => {
      // The reset belongs to the end of a recording, so the full time shows again before the next
      // one starts.
      clearInterval(timer);
      setPassedSec(0);
    };
  }, [isRunning]);
  // The timer runs on while the phone writes the file, so it can pass the limit: 61 ticks of 60
  // seconds show 0, not -1.
  return Math.max(0, fromSec - passedSec);
}

const DIM = withAlpha("#000000", 0.5);
/**
 * The border takes 4 on each side and leaves 68 inside, so the red circle of 58 has a gap of 5
 * around it.
 */
const SHUTTER = 76;

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: "#000" },
  need: { flex: 1, alignItems: "center", justifyContent: "center", gap: SP.s4, padding: SP.s6 },
  bar: {
    position: "absolute",
    right: SP.s4,
    left: SP.s4,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
  },
  dim: { backgroundColor: DIM },
  pill: {
    minWidth: 64,
    minHeight: TAP - SP.s2,
    alignItems: "center",
    justifyContent: "center",
    paddingHorizontal: SP.s3,
    borderRadius: R.pill,
  },
  foot: { position: "absolute", right: 0, left: 0, alignItems: "center" },
  shutter: {
    width: SHUTTER,
    height: SHUTTER,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 4,
    borderRadius: SHUTTER / 2,
    borderColor: "#fff",
  },
  disabled: { opacity: 0.4 },
  circle: { width: 58, height: 58, borderRadius: 29 },
  square: { width: 30, height: 30, borderRadius: 6 },
});
