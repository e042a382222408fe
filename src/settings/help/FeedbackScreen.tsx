// What users like, and what they wish for.

import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { isAnswer } from "../../core/server";
import { pickLang, t } from "../../i18n/engine";
import { Btn, Card, Chip, Field, StatusLine, Txt } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { feedback } from "../api";
import { FEATURE_LIST } from "./featureList";

type Status = "idle" | "sending" | "sent" | "failed";

export function FeedbackScreen() {
  /** In the order in which they were chosen. */
  const [liked, setLiked] = useState<readonly string[]>([]);
  const [message, setMessage] = useState("");
  const [status, setStatus] = useState<Status>("idle");
  const [note, setNote] = useState("");

  const turn = (title: string) =>
    setLiked((all) => (all.includes(title) ? all.filter((one) => one !== title) : [...all, title]));

  async function send(): Promise<void> {
    const words = message.trim();
    if (liked.length === 0 && !words) return setNote(t("feedback_pick_something"));
    setStatus("sending");
    setNote(t("feedback_sending"));
    const reply = await feedback(liked, words);
    if (reply.ok) return setStatus("sent");
    setStatus("failed");
    setNote(t(isAnswer(reply) ? "feedback_failed" : "feedback_net_err"));
  }

  if (status === "sent") {
    return (
      <Card testID="feedback-thanks">
        <Txt>{t("feedback_sent")}</Txt>
      </Card>
    );
  }
  return (
    <>
      <Txt size={FS.sm} dim>
        {t("feedback_hint")}
      </Txt>
      <Card>
        <Txt size={FS.sm} weight="700">
          {t("feedback_liked_title")}
        </Txt>
        <View style={styles.chips}>
          {pickLang<readonly string[]>(FEATURE_LIST)?.map((title, index) => (
            <Chip
              key={title}
              label={title}
              on={liked.includes(title)}
              onPress={() => turn(title)}
              testID={`liked-${index + 1}`}
            />
          ))}
        </View>
      </Card>
      <Field
        multiline
        value={message}
        onChange={setMessage}
        placeholder={t("feedback_placeholder")}
        testID="feedback-text"
      />
      <Btn
        lg
        block
        variant="primary"
        title={t("feedback_send")}
        disabled={status === "sending"}
        onPress={() => void send()}
        testID="feedback-send"
      />
      <StatusLine text={note} />
    </>
  );
}

const styles = StyleSheet.create({ chips: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 } });
