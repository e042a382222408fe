/*
 * Pads its content by the keyboard's height less bottomInset: 300 with an inset of 34 gives 266.
 */
import { KeyboardAvoidingView } from "react-native";
import type { AboveKeyboardProps } from "./AboveKeyboard.types";

export function AboveKeyboard({ bottomInset, style, children }: AboveKeyboardProps) {
  return (
    <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={-bottomInset} style={style}>
      {children}
    </KeyboardAvoidingView>
  );
}
