/*
 * Takes the guest's code and sends it to be scanned at the chosen outlet. A good scan leaves
 * through `onScanned`, and a redemption whose receipt was lost through `onRedeemed`; whatever else
 * comes back becomes a message under the button. The outlets come from `me`, but after a refusal
 * they are read again from `access`, which may have been refreshed meanwhile.
 */
import { useState } from "react";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { lang } from "../../core/language";
import { t } from "../../i18n/engine";
import { Btn, Card, Chips, Field, type Said, Txt, usePress } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { access, type CashierMe, heed } from "./access";
import { cashierScan, errText, type Redemption, type Scan } from "./api";
import { CashierInvitation } from "./CashierInvitation";
import { lateReceipt } from "./redeem";
import { workplaceText } from "./workplace";

/**
 * Both the cut in the field and the test for a whole code use this, so that a code that can be
 * typed can also be sent.
 */
const DIGITS = 6;

interface TillHomeProps {
  me: CashierMe;
  onScanned: (scan: Scan) => void;
  /** It went through some time ago, though nobody was told. */
  onRedeemed: (redemption: Redemption) => void;
  onHistory: () => void;
}

/** The chosen one, unless the cashier was moved since: then the first of the new ones. */
const outletOf = (me: CashierMe | null, chosen: string) =>
  me?.outlets.find(({ id }) => id === chosen) ?? me?.outlets[0];

/** Between two guests: whose till this is, and the field for the next one's code. */
export function TillHome({ me, onScanned, onRedeemed, onHistory }: TillHomeProps) {
  const { role, advertiser, outlets } = me;
  const [chosen, setChosen] = useState("");
  // Kept as text, because a number would lose leading zeros: 004217 would become 4217.
  const [code, setCode] = useState("");
  const { isBusy, said, run, hush } = usePress();
  // Worked out on each draw, so a choice that is no longer among the outlets gives way by itself.
  const outlet = outletOf(me, chosen);

  async function check(): Promise<Said | null> {
    if (!outlet) return { text: t("cash_err_no_outlet"), tone: "danger" };
    let reply = await cashierScan(code, outlet.id, lang());
    if (failed(reply)) {
      // Has to finish before `access` is read below. It asks the server only for refusals about
      // rights; after others the outlet stays the same and no second scan is sent. If Pier is
      // refused and the new list holds only Hill, the same code goes to Hill.
      await heed(reply);
      const now = outletOf(access.read().value, outlet.id);
      // The guest need not wait because the cashier works elsewhere today.
      if (now && now.id !== outlet.id) reply = await cashierScan(code, now.id, lang());
    }
    // A used code may be this till's own redemption whose reply was lost. Without such a one
    // `lateReceipt` gives null, and the refusal is shown as usual.
    const late = reply.error === "used" ? await lateReceipt() : null;
    if (late) onRedeemed(late);
    else if (failed(reply)) return { text: errText(reply), tone: "danger" };
    else onScanned(reply);
    // Reached only when the guest was dealt with. After an error the code stays in the field to be
    // corrected or sent again.
    setCode("");
    return null;
  }
  const checkNow = () => void run(check);
  const isWhole = code.length === DIGITS;
  return (
    <>
      <Card testID="till">
        <Txt size={FS.lg} weight="800">
          {workplaceText(me)}
        </Txt>
        {outlets.length > 1 ? (
          <Chips
            items={outlets.map(({ id, name }) => ({ key: id, label: name }))}
            value={outlet?.id}
            onChange={setChosen}
            testID="till-outlet"
          />
        ) : (
          outlet && <Txt dim>{outlet.name}</Txt>
        )}
      </Card>
      <Card>
        <Field
          caption={t("cash_manual")}
          value={code}
          // What is typed or pasted may have spaces and dashes in it.
          onChange={(text) => setCode(text.replace(/\D/g, "").slice(0, DIGITS))}
          placeholder="000000"
          keyboardType="number-pad"
          onSubmit={isWhole ? checkNow : undefined}
          style={{ fontSize: FS.xxl, letterSpacing: 6, textAlign: "center" }}
          testID="till-code"
        />
        <Btn
          lg
          block
          variant="primary"
          title={t("cash_go")}
          disabled={isBusy || !isWhole}
          onPress={checkNow}
          testID="till-check"
        />
        <SendSaid said={said} onSignedIn={hush} testID="till-said" />
      </Card>
      <Btn block title={t("cash_history")} onPress={onHistory} testID="till-history" />
      {role === "admin" && advertiser && (
        <Card>
          <CashierInvitation as={{ advertiser_id: advertiser.id }} testID="till-invite" />
        </Card>
      )}
    </>
  );
}
