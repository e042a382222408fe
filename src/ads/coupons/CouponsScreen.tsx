/*
 * Lists the wallet's coupons, live ones first and past ones after them, and hands a pressed live
 * one to the screen with its code. Both kinds share one array, so a row's index against
 * live.length decides how it is drawn. The clock looked at every 15 seconds renews the time left
 * and takes out live coupons whose end has come by the server's clock.
 */
import { StyleSheet, View } from "react-native";
import { entryOf } from "../../core/checked";
import { type TextKey, t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Icon } from "../../ui/icons/Icon";
import { Card, Heading, List, ScreenState, Txt, useLoaded, useNow } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { ResilientImage } from "../../ui/widgets/ResilientImage";
import type { CouponClaim } from "./api";
import { leftText } from "./leftText";
import { coupons, liveOf, select } from "./wallet";

const LOOK_AGAIN_MS = 15_000;

/** The coupons that the user took: those that still hold open their code, the others say what became of them. */
export function CouponsScreen() {
  const { value, error } = useLoaded(coupons, { eachOpening: true });
  const nowMs = useNow(LOOK_AGAIN_MS);
  const live = liveOf(value, nowMs);
  const past = value?.past ?? [];
  // Stands above the list when no coupon is live, even if past ones follow. A value wins over an
  // error, so a failed reload does not hide coupons that are already there behind a retry.
  const none = value ? (
    <ScreenState icon="ticket" text={t("cpn_none")} testID="coupons-none" />
  ) : error ? (
    <ScreenState text={t("net_err")} onRetry={() => void coupons.load()} />
  ) : (
    <ScreenState busy />
  );
  return (
    <List
      items={[...live, ...past]}
      keyOf={({ id }) => id}
      renderItem={(claim, index) =>
        index < live.length ? (
          <LiveCoupon claim={claim} left={leftText(claim.exp, value?.off ?? 0, nowMs)} />
        ) : (
          <PastCoupon claim={claim} isFirst={index === live.length} />
        )
      }
      header={live.length ? null : none}
      testID="coupons"
    />
  );
}

function LiveCoupon({ claim, left }: { claim: CouponClaim; left: string }) {
  const c = usePalette();
  const { open } = useNav();
  const { id, vt, title, img, outlets } = claim;
  return (
    <Card
      onPress={() => {
        // The slot must be filled before the screen opens: it takes its claim from there and draws
        // nothing without one.
        select(claim);
        open("couponqr");
      }}
      style={styles.live}
      testID={`coupon-${id}`}
    >
      {img ? <ResilientImage uri={img} style={styles.picture} /> : null}
      <View style={styles.texts}>
        <Txt size={FS.lg} weight="800" color={c.accent} numberOfLines={1}>
          {vt}
        </Txt>
        <Txt numberOfLines={2}>{title}</Txt>
        <Txt size={FS.sm} dim>
          {[outlets?.[0]?.name, left].filter(Boolean).join(" · ")}
        </Txt>
      </View>
      <Icon name="qr" color={c.accent} size={28} />
    </Card>
  );
}

const ENDS: Readonly<Record<string, TextKey>> = {
  redeemed: "cpn_st_redeemed",
  expired: "cpn_st_expired",
  dropped: "cpn_st_dropped",
};

/**
 * The list has no sections, so the first past row carries the heading: with two live coupons that
 * is the row at index 2.
 */
function PastCoupon({ claim, isFirst }: { claim: CouponClaim; isFirst: boolean }) {
  const { vt, title, status } = claim;
  // The status is free text from the server; one that the table lacks is shown as it came.
  const end = entryOf(ENDS, status);
  return (
    <View style={styles.past}>
      {isFirst && <Heading title={t("cpn_past")} />}
      <Card>
        <Txt numberOfLines={1}>{[vt, title].filter(Boolean).join(" · ")}</Txt>
        <Txt size={FS.sm} dim>
          {end ? t(end) : status}
        </Txt>
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  live: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  picture: { width: 64, height: 64, borderRadius: R.sm },
  texts: { flex: 1 },
  past: { gap: SP.s3 },
});
