/*
 * Turns a scanned coupon into a redemption. What the cashier types stays text until the press,
 * when it is read as numbers and sent together with the scan. Both ways out lead back to the
 * parent: a redemption goes to `onRedeemed`, which puts the receipt in place of this form, and
 * giving up goes to `onCancel`. The two buttons share one `usePress`, so neither can be pressed
 * while the other is at work.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { typedNumber } from "../../core/screens/typedNumber";
import { t } from "../../i18n/engine";
import { numberText } from "../../i18n/numberTexts";
import { Btn, Card, Field, type Said, Txt, usePress } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { money } from "../money";
import { errText, type Redemption, type Scan } from "./api";
import { lateReceipt, redeem } from "./redeem";

interface DealProps {
  scan: Scan;
  onRedeemed: (redemption: Redemption) => void;
  onCancel: () => void;
}

/** A guest's coupon was found: the cashier types the bill and redeems it. */
export function Deal({ scan, onRedeemed, onCancel }: DealProps) {
  // `points` may be missing; then their field is not shown and 0 is sent.
  const { client, coupon, points } = scan;
  const c = usePalette();
  // `Till` unmounts this form between two guests, so no bill or points carry over to the next one.
  const [bill, setBill] = useState("");
  const [spend, setSpend] = useState("");
  const { isBusy, said, run, hush } = usePress();
  // They come from kilometres and have fractions, but only whole ones pay.
  const balance = t("cash_pts", { n: numberText(Math.floor(points?.balance ?? 0)) });

  async function send(): Promise<Said | null> {
    // An empty field, something unreadable and 0 all end here, before anything is sent.
    const check = typedNumber(bill);
    if (!check) return { text: t("cash_err_check"), tone: "danger" };
    // Points are cut to whole ones, so 12.7 spends 12; a field left empty spends none.
    const reply = await redeem(scan, check, points ? Math.floor(typedNumber(spend) ?? 0) : 0);
    if (failed(reply)) return { text: errText(reply), tone: "danger" };
    // From here on the parent shows the receipt, so there is nothing left to say in this form.
    onRedeemed(reply.redemption);
    return null;
  }
  // A redemption may have gone through although its answer never reached this form. Cancelling
  // therefore asks for a late receipt first: if there is one, the cashier sees it, and does not
  // return to an empty till believing that nothing was redeemed.
  async function cancel(): Promise<null> {
    const redemption = await lateReceipt();
    if (redemption) onRedeemed(redemption);
    else onCancel();
    return null;
  }
  return (
    <>
      <Card testID="deal">
        <View style={styles.guest}>
          {client.photo ? <Avatar url={client.photo} name={client.nick} /> : null}
          <Txt weight="700" numberOfLines={1} style={styles.nick}>
            {client.nick}
          </Txt>
        </View>
        <Txt size={FS.xxl} weight="800" color={c.accent}>
          {coupon.vt}
        </Txt>
        <Txt>{coupon.title}</Txt>
        {coupon.min_check ? <Txt dim>{t("cash_min_check", { v: money(coupon.min_check) })}</Txt> : null}
        {coupon.max_discount ? <Txt dim>{t("cash_max_disc", { v: money(coupon.max_discount) })}</Txt> : null}
      </Card>
      <Card>
        <Field
          caption={t("cash_check")}
          value={bill}
          onChange={setBill}
          placeholder="0"
          keyboardType="decimal-pad"
          maxLength={9}
          style={styles.bill}
          testID="deal-bill"
        />
        {points && (
          <>
            <Txt weight="700">{balance}</Txt>
            <Txt size={FS.sm} dim>
              {t("cash_pts_note", { rate: points.rate ?? 0, cap: points.cap_pct ?? 0 })}
            </Txt>
            <Field
              label={balance}
              value={spend}
              onChange={setSpend}
              placeholder="0"
              keyboardType="number-pad"
              maxLength={7}
              testID="deal-points"
            />
          </>
        )}
        <SendSaid said={said} onSignedIn={hush} testID="deal-said" />
        <Btn
          lg
          block
          variant="primary"
          title={t("cash_redeem")}
          disabled={isBusy}
          onPress={() => void run(send)}
          testID="deal-redeem"
        />
        <Btn
          block
          variant="ghost"
          title={t("place_cancel")}
          disabled={isBusy}
          onPress={() => void run(cancel)}
          testID="deal-cancel"
        />
      </Card>
    </>
  );
}

/**
 * `nick` takes what the photo leaves of the row, so a long name is cut to one line and does not
 * push past the edge.
 */
const styles = StyleSheet.create({
  guest: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  nick: { flex: 1 },
  bill: { fontSize: FS.xl },
});
