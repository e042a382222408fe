/*
 * Lists past redemptions of a chosen period under their totals, and lets a manager void one after
 * giving a reason. The period lives in the outer component and is the key of the inner one, so a
 * change of period starts over with a new loader, no open form and no old message. Voiding does
 * not edit the list on the phone: it asks the server, then loads list and totals again, so that
 * both agree.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { lang } from "../../core/language";
import { createLoader } from "../../core/screens/loaded";
import { momentText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import {
  Btn,
  Card,
  Field,
  Link,
  List,
  type Said,
  ScreenState,
  Seg,
  Sheet,
  SheetFooter,
  Txt,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { money } from "../money";
import { heed } from "./access";
import { cashierHistory, cashierVoid, errText, type PastRedemption, type Totals } from "./api";
import { Line } from "./Line";
import { type PeriodKind, range } from "./period";

/**
 * `as const` keeps the keys as literal types, which lets a pressed one pass as a `PeriodKind`. The
 * labels are keys too, translated at each render.
 */
const PERIODS = [
  ["today", "cash_today"],
  ["week", "cash_week"],
  ["month", "cash_month"],
] as const;

interface HistoryProps {
  isOpen: boolean;
  isManager: boolean;
  onClose: () => void;
}

/** What was redeemed, with the totals; a manager also takes a redemption back. */
export function History({ isOpen, isManager, onClose }: HistoryProps) {
  // Kept outside `Redemptions`, which is thrown away whenever this changes.
  const [period, setPeriod] = useState<PeriodKind>("today");
  return (
    <Sheet fills open={isOpen} title={t("cash_history")} onClose={onClose}>
      <Redemptions
        key={period}
        period={period}
        onPeriod={setPeriod}
        isManager={isManager}
        onClose={onClose}
      />
    </Sheet>
  );
}

interface Past {
  items: readonly PastRedemption[];
  totals: readonly Totals[];
}

/**
 * The range is worked out at each asking, not when the loader is made, so a list left open past
 * midnight does not stay with the old bounds. Lists missing from the reply become empty ones,
 * while a failure passes through untouched.
 */
const createPast = (period: PeriodKind) =>
  createLoader<Past>({
    async ask() {
      const reply = await cashierHistory(range(period), lang());
      return failed(reply) ? reply : { items: reply.items ?? [], totals: reply.totals ?? [] };
    },
  });

interface RedemptionsProps extends Omit<HistoryProps, "isOpen"> {
  period: PeriodKind;
  onPeriod: (period: PeriodKind) => void;
}

function Redemptions({ period, onPeriod, isManager, onClose }: RedemptionsProps) {
  const [past] = useState(() => createPast(period));
  const { value, error } = useLoaded(past, { eachOpening: true });
  /** The row that is being taken back, or was the last one. */
  const [row, setRow] = useState<{ id: string; isAsked: boolean } | null>(null);
  // One message serves the whole list; the id in `row` decides under which redemption it appears.
  const { isBusy, said, run, hush } = usePress();

  const takeBack = (id: string, reason: string) =>
    run(async (): Promise<Said | null> => {
      const reply = await cashierVoid(id, reason);
      // Closes the form whatever the answer was, but keeps the id, since the message needs its
      // row.
      setRow({ id, isAsked: false });
      if (failed(reply)) void heed(reply);
      // After a refusal as well: somebody else may have done it.
      await past.load();
      // Comes after the reload, so the row already shows its new state when the message appears.
      return failed(reply) ? { text: errText(reply), tone: "danger" } : null;
    });
  // There is one card of totals for each currency, as sums in different ones cannot be added. The
  // discount joins the coupon's part and the points' part: 100 and 20 show as 120.
  const header = (
    <View style={styles.header}>
      <Seg
        items={PERIODS.map(([key, label]) => ({ key, label: t(label) }))}
        value={period}
        onChange={onPeriod}
        testID="history-period"
      />
      {value?.totals.map((its) => (
        <Card key={its.cur ?? ""} testID="history-totals">
          <Line isFirst k={t("cash_t_n")} v={String(its.n ?? 0)} />
          <Line k={t("cash_r_check")} v={money(its.checks_sum, its.cur)} />
          <Line
            k={t("cash_r_disc")}
            v={money((its.discount_sum ?? 0) + (its.pts_discount_sum ?? 0), its.cur)}
          />
          <Line k={t("cash_t_avg")} v={money(its.avg_check, its.cur)} />
        </Card>
      ))}
    </View>
  );
  // Shows in place of rows. The value is asked first, so a period that loaded without redemptions
  // says so, and does not look like a failure or an endless wait.
  const nothing = value ? (
    <ScreenState icon="ticket" text={t("cash_hist_none")} />
  ) : error ? (
    <ScreenState text={errText(error)} onRetry={() => void past.load()} />
  ) : (
    <ScreenState busy />
  );
  return (
    <>
      <List
        aboveFooter
        items={value?.items ?? []}
        keyOf={({ id }) => id}
        renderItem={(item) => (
          <Card testID="history-row">
            <RedemptionTexts {...item} />
            {isManager && item.status !== "void" && !(row?.id === item.id && row.isAsked) && (
              <Link
                title={t("cash_void")}
                disabled={isBusy}
                onPress={() => {
                  // Without this, the message of the row handled before would turn up under this
                  // one, because it follows the id set next.
                  hush();
                  // Holds a single row, so opening one form closes any other.
                  setRow({ id: item.id, isAsked: true });
                }}
                testID="history-void"
              />
            )}
            {row?.id === item.id && row.isAsked && (
              <VoidForm isBusy={isBusy} onVoid={(reason) => void takeBack(item.id, reason)} />
            )}
            {row?.id === item.id && <SendSaid said={said} onSignedIn={hush} testID="history-said" />}
          </Card>
        )}
        header={header}
        empty={nothing}
        testID="history"
      />
      <SheetFooter>
        <Btn block title={t("cash_back")} onPress={onClose} testID="history-back" />
      </SheetFooter>
    </>
  );
}

function RedemptionTexts(its: PastRedemption) {
  const c = usePalette();
  const isVoid = its.status === "void";
  const ink = isVoid ? c.muted : c.ink;
  // Coupon and points together, as in the totals. Without a currency `money` writes baht.
  const discount = money((its.discount ?? 0) + (its.pts_discount ?? 0), its.cur);
  return (
    <>
      <View style={styles.first}>
        <Txt color={ink} numberOfLines={1} style={styles.who}>
          {`${momentText(its.ts)}  ${its.nick}`}
        </Txt>
        <Txt color={ink} weight="700">
          {money(its.check_amount, its.cur)}
        </Txt>
      </View>
      <Txt size={FS.sm} dim>
        {[isVoid && t("cash_voided"), `${t("cash_r_disc")} ${discount}`, its.staff_name]
          .filter(Boolean)
          .join(" · ")}
      </Txt>
    </>
  );
}

function VoidForm({ isBusy, onVoid }: { isBusy: boolean; onVoid: (reason: string) => void }) {
  // Lives and ends with the form, so a reason begun for one redemption cannot be sent for another.
  // Spaces alone count as no reason and keep the button disabled.
  const [reason, setReason] = useState("");
  return (
    <>
      <Field
        autoFocus
        value={reason}
        onChange={setReason}
        placeholder={t("cash_void_why")}
        maxLength={200}
        testID="history-reason"
      />
      <Btn
        block
        variant="danger"
        title={t("cash_void")}
        disabled={isBusy || !reason.trim()}
        onPress={() => onVoid(reason.trim())}
        testID="history-void-yes"
      />
    </>
  );
}

/**
 * `who` takes the free width, which keeps the sum at the right edge and cuts a long name.
 */
const styles = StyleSheet.create({
  header: { gap: SP.s3, paddingBottom: SP.s3 },
  first: { flexDirection: "row", gap: SP.s3 },
  who: { flex: 1 },
});
