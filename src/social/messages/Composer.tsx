/*
 * Holds the text being written to one conversation and hands it over when sent. Each keystroke
 * goes both to the state, which draws the field, and to the draft kept under the thread's id,
 * which outlives this component. Sending reads the draft and not the state.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { isBlank } from "../../core/isBlank";
import { t } from "../../i18n/engine";
import { Field, IconBtn } from "../../ui/kit";
import { SP, TAP, usePalette } from "../../ui/theme";
import { draftIn, keepDraft } from "./conversation";

const BODY_CHARS = 2000;
const TALLEST = 140;

interface ComposerProps {
  threadId: string;
  /**
   * Gets the text trimmed, and is not called for a blank one.
   */
  onSend: (text: string) => void;
  onPoint: () => void;
}

/** Where the user writes. */
export function Composer({ threadId, onSend, onPoint }: ComposerProps) {
  const c = usePalette();
  // The draft is read at mounting alone, so another threadId needs a new mount to show its own.
  const [text, setText] = useState(() => draftIn(threadId));
  const change = (next: string) => {
    setText(next);
    keepDraft(threadId, next);
  };
  const send = () => {
    // A second quick touch finds nothing more to send.
    const written = draftIn(threadId);
    if (isBlank(written)) return;
    // Emptied before onSend runs, so the draft is already blank whatever that call does.
    change("");
    onSend(written.trim());
  };
  return (
    <View style={styles.bar}>
      <IconBtn icon="map-pin" label={t("dm_point")} color={c.accent} onPress={onPoint} testID="dm-point" />
      <View style={styles.field}>
        <Field
          multiline
          value={text}
          onChange={change}
          placeholder={t("dm_placeholder")}
          maxLength={BODY_CHARS}
          style={styles.input}
          testID="dm-input"
        />
      </View>
      <IconBtn
        icon="arrow-up"
        label={t("dm_send")}
        color={c.accentInk}
        disabled={isBlank(text)}
        onPress={send}
        style={{ backgroundColor: c.accent }}
        testID="dm-send"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "flex-end", gap: SP.s2 },
  field: { flex: 1 },
  input: { minHeight: TAP, maxHeight: TALLEST, paddingVertical: SP.s2 + 2 },
});
