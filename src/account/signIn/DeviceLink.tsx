// Two phones of one person: the one shows a code, and typed into the other it joins their kilometres.
import { useRef, useState } from "react";
import { StyleSheet } from "react-native";
import { failed, isAnswer } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import * as account from "../../core/who/account";
import { t } from "../../i18n/engine";
import { Btn, Card, Field, StatusLine, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";
import { linkClaim, linkCode } from "../api";
import { refreshMe } from "../me";
import { linkErrText } from "./errTexts";

/**
 * Shows a code of this phone's account and takes the one from another phone. The loader lives
 * outside the component, and `DeviceLink` has it ask anew at each opening and every 10 minutes,
 * before a shown code runs out. `Claim` sends the typed code and, once it is accepted, refreshes
 * the person's data and tells the parent.
 */
const ownCode = createLoader({ ask: linkCode });
/** A code lives a quarter of an hour. */
const ANEW_MS = 10 * 60_000;

const CODE_CHARS = 8;

interface DeviceLinkProps {
  /** How somebody signed in on this phone, behind its name. */
  signedInBy?: string;
  onChanged?: (() => void) | undefined;
}

/**
 * The account serves as the key of `Claim`, so a change of account builds it anew and drops the
 * typed code, the unsure one and the last message.
 */
export function DeviceLink({ signedInBy, onChanged }: DeviceLinkProps) {
  const c = usePalette();
  const { value } = useLoaded(ownCode, { eachOpening: true, everyMs: ANEW_MS });
  return (
    <>
      <Card>
        <Txt weight="700">
          {t("link_code_title")}
          {signedInBy ? ` (${signedInBy})` : ""}
        </Txt>
        <Txt selectable size={FS.xl} weight="800" color={c.accent} style={styles.code} testID="link-code">
          {value?.code ?? "..."}
        </Txt>
        <Txt size={FS.sm} dim>
          {t("link_code_hint")}
        </Txt>
      </Card>
      {/* What one person typed is not the next one's. */}
      <Claim key={useSource(account)} onChanged={onChanged} />
    </>
  );
}

function Claim({ onChanged }: Pick<DeviceLinkProps, "onChanged">) {
  const [code, setCode] = useState("");
  /** The code of which nobody knows whether it arrived. */
  const unsure = useRef("");
  const { isBusy, said, run } = usePress();
  const attach = async () => {
    const typed = code.trim();
    const reply = await linkClaim(typed);
    // If the reply to the first try was lost, the server may have taken the code already, and the
    // second try hears "used". For the same code that is a success; for one that was never in
    // doubt it stays an error. This must be worked out before the next line overwrites `unsure`.
    const isUsedByThis = reply.error === "used" && unsure.current === typed;
    unsure.current = isAnswer(reply) ? "" : typed;
    if (failed(reply) && !isUsedByThis) return { text: linkErrText(reply), tone: "danger" as const };
    // Reached on success alone: after an error the text stays, so the same code can be sent again.
    setCode("");
    void refreshMe();
    onChanged?.();
    return { text: t("link_code_done"), tone: "good" as const };
  };
  return (
    <Card>
      <Txt weight="700">{t("link_code_claim")}</Txt>
      <Field
        value={code}
        onChange={(text) => setCode(text.toUpperCase())}
        placeholder={t("link_code_ph")}
        label={t("link_code_claim")}
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={CODE_CHARS}
        testID="link-claim"
      />
      <Btn
        title={t("link_code_send")}
        disabled={isBusy || !code.trim()}
        onPress={() => void run(attach)}
        testID="link-send"
      />
      <StatusLine {...said} testID="link-said" />
    </Card>
  );
}

const styles = StyleSheet.create({ code: { letterSpacing: 6 } });
