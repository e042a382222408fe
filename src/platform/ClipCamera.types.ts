import type { Ref } from "react";
import type { StyleProp, ViewStyle } from "react-native";

export interface ClipRecorder {
  /** Gives the clip's file when recording ends, by `stop` or after that time; null without one. May reject. */
  record(options: { maxSeconds: number }): Promise<string | null>;
  /** May reject. */
  stop(): Promise<void>;
}

/** Films with sound, at 720 lines. Needs the rights to use camera and microphone. */
export interface ClipCameraProps {
  ref?: Ref<ClipRecorder>;
  /** To change it ends a recording. */
  facing: "back" | "front";
  style?: StyleProp<ViewStyle>;
}
