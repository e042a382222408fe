// Signing in, in whichever of three ways. It stands in a sheet of its own, and in others where something needs an
// account; everybody who shows something of the account hears of the change by `core/who/account.ts`.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed, type Reply } from "../../core/asking/server";
import { LINE_CHANNEL_ID } from "../../core/config";
import { mark } from "../../core/featureMarks";
import { caught } from "../../core/navlog/record";
import { useSource } from "../../core/screens/useSource";
import * as account from "../../core/who/account";
import { t } from "../../i18n/engine";
import { lineSignIn } from "../../platform/lineSignIn";
import type { IconName } from "../../ui/icons/Icon";
import { Btn, InSight, type Said, StatusLine, Txt, usePress } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { lineVerify } from "../api";
import { leaveOrTell } from "../confirmSignOut";
import { FacesBlock } from "../faces/FacesBlock";
import { refusal, signedInBy } from "../me";
import { deletionText, signIn } from "../session";
import { DeviceLink } from "./DeviceLink";
import { lineErrText } from "./errTexts";
import { MailWay } from "./MailWay";

/**
 * The names double as the values that `signedInBy` gives, since `way` compares the two to find the
 * one in use.
 */
type Way = "mail" | "line" | "link";

interface LoginScreenProps {
  /** Called after every change that was made here of who is signed in. */
  onChanged?: () => void;
}

export function LoginScreen({ onChanged }: LoginScreenProps) {
  // It serves only as the key of the opened part below: when it changes, React mounts that part
  // anew and drops its state.
  const accountSeq = useSource(account);
  const by = useSource(signedInBy);
  // "line" cannot stand here: that way has nothing to unfold and runs straight from its press.
  const [open, setOpen] = useState<"mail" | "link" | null>(null);
  const { isBusy, said, run } = usePress();
  const refused = useSource(refusal);
  // The server tells it only once somebody is signed in.
  const isDeleted = said?.tone === "good" && refused?.error === "account_deleted";

  // The shared ending of `byLine` and of the way by letter. Its good tone is also what lets
  // `isDeleted` put the deletion notice in place of this text.
  const done = (): Said => {
    setOpen(null);
    onChanged?.();
    return { text: t("mail_signed_in"), tone: "good" };
  };
  // An unfolded mail or link part is closed first, so the outcome stands alone. `askLine` is
  // handed over uncalled: `signIn` decides when it runs.
  async function byLine(): Promise<Said | null> {
    setOpen(null);
    const reply = await signIn("line", askLine);
    if (!failed(reply)) {
      mark("login_ok_line");
      return done();
    }
    // Neither is worth a message: nobody was signed in by this press, so `onChanged` stays silent
    // too.
    if (reply.error === "late" || reply.error === "cancel") return null;
    return { text: lineErrText(reply), tone: "danger" };
  }
  async function leave(): Promise<null> {
    // A false answer ends it here with everything as it was: the opened part stays and `onChanged`
    // is not told.
    if (!(await leaveOrTell())) return null;
    setOpen(null);
    onChanged?.();
    return null;
  }

  // Draws the button of one way. If `by` is "line", that button gets the check mark and "done" in
  // its title, cannot be pressed, and has the sign-out beneath it; the other two stay usable.
  const way = (its: Way, icon: IconName, name: string, onPress: () => void) => {
    const isOn = by === its;
    return (
      <>
        <Btn
          block
          left
          icon={isOn ? "check" : icon}
          title={isOn ? `${name} - ${t("login_done")}` : name}
          disabled={isOn || isBusy}
          onPress={onPress}
          testID={`login-${its}`}
        />
        {isOn && (
          <Btn
            block
            variant="ghost"
            title={t("line_sign_out")}
            disabled={isBusy}
            onPress={() => void run(leave)}
            testID="login-sign-out"
          />
        )}
      </>
    );
  };
  // A second press on the same button folds its part up again, and a press on the other one swaps
  // them, so at most one is open.
  const toggle = (its: "mail" | "link") => () => setOpen(open === its ? null : its);
  return (
    <>
      <Txt size={FS.sm} dim>
        {t("login_ways_hint")}
      </Txt>
      {way("mail", "mail", t("mail_sign_in"), toggle("mail"))}
      {way("line", "message", t("line_sign_in"), () => void run(byLine))}
      {way("link", "phone", t("login_way_link"), toggle("link"))}
      <StatusLine
        {...(isDeleted ? { text: deletionText(refused.until), tone: "danger" } : said)}
        testID="login-said"
      />
      <FacesBlock onChanged={onChanged} />
      {open && (
        // What one person typed is not the next one's.
        <InSight key={accountSeq} when>
          <View style={styles.open}>
            {open === "mail" ? (
              <MailWay onSignedIn={() => void run(async () => done())} />
            ) : (
              <DeviceLink onChanged={onChanged} />
            )}
          </View>
        </InSight>
      )}
      <Txt size={FS.cap} dim>
        {t("login_no_password")}
      </Txt>
    </>
  );
}

/**
 * Turns whatever happens into a reply, so that `byLine` has one kind of failure to handle, and
 * nothing is thrown through `signIn`.
 */
async function askLine(): Promise<Reply<{ ok?: boolean | undefined; token?: string | undefined }>> {
  try {
    const { idToken = "", accessToken = "" } = await lineSignIn.signIn(LINE_CHANNEL_ID);
    // One token of the two is enough to ask the server. The `await` matters: without it a rejected
    // `lineVerify` would slip past the `catch` below.
    return idToken || accessToken ? await lineVerify(idToken, accessToken) : { error: "no_tokens" };
  } catch (error) {
    // A cancelled sign-in is known only by the word in its error, in upper or lower case. It is
    // looked for before `caught`, so that a change of mind is not recorded as an error.
    if (/cancel/i.test(String(error))) return { error: "cancel" };
    caught("login.line")(error);
    return { error: "no_tokens" };
  }
}

const styles = StyleSheet.create({ open: { gap: SP.s3 } });
