import type { StyleProp, ViewStyle } from "react-native";

/** A clip from a file of the phone or a stream (HLS). It sounds beside other sounds and silences none. */
export interface ClipPlayerProps {
  uri: string;
  /** It plays while this is true, from where it stopped; a finger on the controls may pause it, too. */
  playing: boolean;
  /** It stands still while this is true, whatever a finger does, and then goes on if it is `playing`. */
  held?: boolean;
  /** Told when a finger on the controls, or the end, changed that. */
  onPlaying?(isPlaying: boolean): void;
  /** It cannot be played, or not on: no network, or no clip. */
  onError?(): void;
  muted?: boolean;
  /** Buttons to pause, move and fill the screen. */
  controls?: boolean;
  fit?: "contain" | "cover";
  style?: StyleProp<ViewStyle>;
}
