// What users like, and what they wish for.

import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { pickLang, t } from "../../i18n/engine";
import { Btn, Card, Chip, Field, type Said, StatusLine, Txt, usePress } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { feedback, feedbackError } from "../api";
import { FEATURE_LIST } from "./featureList";

/**
 * The form stays, with its chips and its text, until a reply has come that is no refusal, so the
 * user can try again without typing anew. From then on `isSent` shows the thanks until the screen
 * is mounted again.
 */
export function FeedbackScreen() {
  /** In the order in which they were chosen. */
  const [liked, setLiked] = useState<readonly string[]>([]);
  const [message, setMessage] = useState("");
  const [isSent, setSent] = useState(false);
  const { isBusy, said, run } = usePress();

  // Takes a title out or puts it at the end, so none is in the list twice. With A and B chosen,
  // touching A leaves B; touching A once more gives B, A.
  const turn = (title: string) =>
    setLiked((all) => (all.includes(title) ? all.filter((one) => one !== title) : [...all, title]));

  // What it returns is shown in the status line; null leaves nothing to say, as the thanks replace
  // the form.
  async function send(): Promise<Said | null> {
    const words = message.trim();
    // Spaces alone are no message, but one liked title is enough without any words.
    if (liked.length === 0 && !words) return { text: t("feedback_pick_something") };
    // The titles go out as the chips show them, in the language picked for the screen.
    const reply = await feedback(liked, words);
    if (failed(reply)) return { text: feedbackError(reply) };
    setSent(true);
    return null;
  }

  if (isSent) {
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
        disabled={isBusy}
        onPress={() => void run(send)}
        testID="feedback-send"
      />
      <StatusLine {...(isBusy ? { text: t("feedback_sending") } : said)} />
    </>
  );
}

const styles = StyleSheet.create({ chips: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 } });
