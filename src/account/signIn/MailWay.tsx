/*
 * Asks for a mail address, has a code sent there and signs in with that code. `send` goes first:
 * once it succeeds or is throttled, `isSent` brings up the field for the code and the button for
 * `confirm`. Editing the address takes both away again, because a code belongs to the address it
 * was sent to. Both steps go through the same `run`, whose `isBusy` disables the buttons and whose
 * `said` is the line at the bottom.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed, hasReason } from "../../core/asking/server";
import { mark } from "../../core/featureMarks";
import { lang } from "../../core/language";
import { t } from "../../i18n/engine";
import { Btn, Card, Field, type Said, StatusLine, Txt, usePress } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { emailCode, emailVerify } from "../api";
import { signIn } from "../session";
import { mailErrText } from "./errTexts";

const ADDRESS_CHARS = 80;
/**
 * Used for cutting what is typed and for the check in `confirm`; the two must agree, or no code
 * could pass.
 */
const DIGITS = 6;
const wrong = (text: string): Said => ({ text, tone: "danger" });

/** Signs in with a code from a letter. */
export function MailWay({ onSignedIn }: { onSignedIn: () => void }) {
  const [address, setAddress] = useState("");
  const [code, setCode] = useState("");
  const [isSent, setSent] = useState(false);
  const { isBusy, said, run } = usePress();
  // Both requests use the trimmed address, so a blank left by autofill cannot make them differ.
  const email = address.trim();

  // Throttled counts as sent: the field for the code appears, only with another text. Other
  // refusals leave `isSent` as it was.
  async function send(): Promise<Said> {
    if (!email) return wrong(t("mail_bad_email"));
    const reply = await emailCode(email, lang());
    if (!(reply.ok || reply.throttled)) return wrong(mailErrText(reply));
    // The last one may have been asked for before the app was closed to read the letter.
    setSent(true);
    // A new letter makes the typed code stale. When throttled no new one went out, so what was
    // typed is kept.
    if (reply.ok) setCode("");
    return { text: reply.throttled ? t("mail_throttled") : t("mail_sent", { e: email }), tone: "accent" };
  }

  async function confirm(): Promise<Said | null> {
    // The field lets only digits through, so the length is all there is to check. A pasted "12
    // 34-5" becomes "12345", five digits, and is refused here without asking the server.
    if (code.length !== DIGITS) return wrong(t("mail_bad_code"));
    const reply = await signIn("mail", () => emailVerify(email, code));
    // This attempt no longer counts, so it says nothing and `onSignedIn` is not called.
    if (reply.error === "late") return null;
    // The letter did come: the same code is to be tried again.
    if (!hasReason(reply)) return wrong(t("net_err"));
    // Comes after the check for a reason, so here the server did refuse, and its error picks the
    // text.
    if (failed(reply)) return wrong(mailErrText(reply));
    mark("login_ok_email");
    // `LoginScreen` answers this by closing the card and showing its own good news, hence the null
    // below.
    onSignedIn();
    return null;
  }

  return (
    <Card>
      <Field
        caption={t("mail_label")}
        value={address}
        onChange={(text) => {
          setAddress(text);
          setSent(false);
        }}
        placeholder={t("mail_addr_ph")}
        keyboardType="email-address"
        autoComplete="email"
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={ADDRESS_CHARS}
        returnKeyType="send"
        onSubmit={() => void run(send)}
        testID="mail-address"
      />
      {isSent ? (
        <>
          <Field
            value={code}
            // A pasted one may have blanks in it.
            onChange={(text) => setCode(text.replace(/\D/g, "").slice(0, DIGITS))}
            placeholder={t("mail_code_ph")}
            keyboardType="number-pad"
            autoComplete="one-time-code"
            testID="mail-code"
          />
          <View style={styles.buttons}>
            <Btn
              variant="primary"
              title={t("mail_confirm")}
              disabled={isBusy}
              onPress={() => void run(confirm)}
              testID="mail-confirm"
            />
            <Btn
              variant="ghost"
              title={t("mail_send_code")}
              disabled={isBusy}
              onPress={() => void run(send)}
              testID="mail-send-again"
            />
          </View>
          <Txt size={FS.cap} dim>
            {t("acc_deleted_note")}
          </Txt>
        </>
      ) : (
        <Btn
          variant="primary"
          title={t("mail_send_code")}
          disabled={isBusy}
          onPress={() => void run(send)}
          testID="mail-send"
        />
      )}
      <StatusLine {...said} testID="mail-said" />
    </Card>
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 } });
