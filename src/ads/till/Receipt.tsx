/*
 * Lists the amounts of the redemption it is given and leaves the next step to `onNext`. The row
 * for points appears only when some were spent.
 */
import { t } from "../../i18n/engine";
import { Btn, Card, Txt } from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";
import { money } from "../money";
import type { Redemption } from "./api";
import { Line } from "./Line";

/** What the guest pays, as the server reckoned it. */
export function Receipt({ redemption, onNext }: { redemption: Redemption; onNext: () => void }) {
  const c = usePalette();
  // `to_pay` is printed as it came and never worked out from the rows above it. A missing discount
  // shows as zero.
  const { check_amount, cur, discount, pts_spent, pts_discount, to_pay } = redemption;
  return (
    <>
      <Card testID="receipt">
        <Txt size={FS.xxl} weight="800" color={c.accent} center>
          {t("cpn_st_redeemed")}
        </Txt>
        <Line k={t("cash_r_check")} v={money(check_amount, cur)} />
        <Line k={t("cash_r_disc")} v={`- ${money(discount ?? 0, cur)}`} />
        {pts_spent ? (
          <Line k={t("cash_r_pts", { n: pts_spent })} v={`- ${money(pts_discount ?? 0, cur)}`} />
        ) : null}
        <Line big k={t("cash_r_pay")} v={money(to_pay, cur)} />
      </Card>
      <Btn lg block variant="primary" title={t("cash_next")} onPress={onNext} testID="receipt-next" />
    </>
  );
}
