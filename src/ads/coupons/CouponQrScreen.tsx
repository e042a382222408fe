/*
 * Shows the handed-over coupon with its codes, and its outcome once the server reports a status
 * other than active. Coupon owns the loader for that status; Open asks through it again and again
 * while Outcome asks nothing, so the switch between them also ends the questions. The codes are
 * computed on the phone from the claim's key and the time corrected by the wallet's offset, so
 * drawing them needs no network. Declining goes through the wallet's drop, which closes the screen
 * only when it gives no refusal.
 */
import { type ReactNode, useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { createLoader, type Loader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import {
  Btn,
  Card,
  InSight,
  Pair,
  ProgressBar,
  type Said,
  StatusLine,
  ToggleRow,
  Txt,
  useLoaded,
  useNow,
  usePress,
} from "../../ui/kit";
import { FS, R, usePalette } from "../../ui/theme";
import { QrSvg } from "../../ui/widgets/QrSvg";
import { money } from "../money";
import { type CouponClaim, type CouponState, couponState } from "./api";
import { curWindow, manualCode, qrText, WINDOW_MS } from "./codes";
import { leftText } from "./leftText";
import { couponHandoff, coupons, drop } from "./wallet";

/** At the till the guest waits for it to say "Redeemed". */
const ASK_AGAIN_MS = 3000;
/**
 * The time left is told in whole minutes, so a look every 15 seconds is fine enough.
 */
const LOOK_AGAIN_MS = 15_000;
/**
 * A window of 30 000 ms in steps of 250 gives the bar 120 positions, and a new code appears about
 * a quarter of a second late at worst.
 */
const STEP_MS = 250;

/** One coupon as its guest presents it at the till, and then what became of it. */
export function CouponQrScreen() {
  const claim = useHandoff(couponHandoff);
  return claim && <Coupon claim={claim} />;
}

/**
 * Null is no answer yet and counts as not over, so the codes show while the server is silent.
 */
const isOver = (state: CouponState | null): state is CouponState =>
  state !== null && state.status !== "active";

function Coupon({ claim }: { claim: CouponClaim }) {
  // The initialiser runs once, so all renders share one loader; a new one at each render would
  // lose its answer.
  const [state] = useState(() =>
    createLoader<CouponState>({
      async ask() {
        const reply = await couponState(claim.id);
        // The wallet may still list this coupon as active, so it is loaded again. Nobody waits for
        // it, so the outcome shows at once.
        if (!failed(reply) && isOver(reply)) void coupons.load();
        return reply;
      },
    }),
  );
  const { value } = useSource(state);
  return isOver(value) ? <Outcome claim={claim} {...value} /> : <Open claim={claim} state={state} />;
}

function Open({ claim, state }: { claim: CouponClaim; state: Loader<CouponState> }) {
  const c = usePalette();
  useLoaded(state, { everyMs: ASK_AGAIN_MS });
  // Loaded here too: the phone's clock may have been set since, and the key may have come late.
  const { value } = useLoaded(coupons, { eachOpening: true });
  const nowMs = useNow(LOOK_AGAIN_MS);
  const [points, setPoints] = useState(false);
  const { id, vt, title, exp, outlets = [] } = claim;
  // A claim handed over without its key takes it from the wallet's row with the same id, so a key
  // that comes with a later load still brings up the codes.
  const k = claim.k ?? value?.active.find((one) => one.id === id)?.k;
  // Until the wallet has a value, the phone's clock is taken for the server's.
  const off = value?.off ?? 0;
  // No code can be made without the key. The hooks stand above this return because React needs the
  // same ones in each render.
  if (!k) {
    return (
      <Card testID="coupon-no-code">
        <Txt dim>{t("cpn_no_code")}</Txt>
      </Card>
    );
  }
  // An outlet without a name gives an empty array, which flatMap drops, so no stray comma is left.
  const where = outlets.flatMap(({ name }) => name || []).join(", ");
  return (
    <>
      <Card style={styles.code} testID="coupon-code">
        <Txt size={FS.xxl} weight="800" color={c.accent} center>
          {vt}
        </Txt>
        <Txt center>{title}</Txt>
        <Txt size={FS.sm} dim center>
          {[where, leftText(exp, off, nowMs)].filter(Boolean).join(" · ")}
        </Txt>
        <Codes id={id} k={k} points={points} off={off} />
      </Card>
      <Card>
        <ToggleRow
          title={t("cpn_pts")}
          note={t("cpn_pts_note")}
          value={points}
          onChange={setPoints}
          testID="coupon-points"
        />
      </Card>
      <Decline id={id} />
    </>
  );
}

interface CodesProps {
  id: string;
  k: string;
  points: boolean;
  off: number;
}

function Codes({ id, k, points, off }: CodesProps) {
  // Halfway through a window leftMs is 15 000, which makes the bar half full.
  const { w, leftMs } = curWindow(off, useNow(STEP_MS));
  // This renders every 250 ms but w changes only every 30 seconds, so the memo spares the hashing
  // in between.
  const qr = useMemo(() => qrText(id, k, w, points), [id, k, w, points]);
  // The offer to pay with points is not part of the digits; switching it changes the QR text
  // alone.
  const digits = useMemo(() => manualCode(k, w), [k, w]);
  return (
    <>
      <View style={styles.tile}>
        <QrSvg text={qr} size={260} label={t("cpn_title")} />
      </View>
      <ProgressBar share={leftMs / WINDOW_MS} height={6} />
      <Txt size={FS.sm} dim center>
        {t("cpn_manual")}
      </Txt>
      <Txt size={34} weight="800" center fixed style={styles.digits} testID="coupon-digits">
        {`${digits.slice(0, 3)} ${digits.slice(3)}`}
      </Txt>
    </>
  );
}

const dropErrText = errorTexts({});

/**
 * Giving a coupon back takes two presses: the first only brings up the pair of buttons, the second
 * runs drop.
 */
function Decline({ id }: { id: string }) {
  const { close } = useNav();
  const [isAsked, setAsked] = useState(false);
  const { isBusy, said, run } = usePress();
  const decline = async (): Promise<Said | null> => {
    const refusal = await drop(id);
    if (refusal) return { text: dropErrText(refusal), tone: "danger" };
    close();
    return null;
  };
  if (!isAsked)
    return <Btn key="ask" block title={t("cpn_drop")} onPress={() => setAsked(true)} testID="coupon-drop" />;
  return (
    <InSight when>
      <Pair>
        <Btn
          block
          variant="primary"
          title={t("cpn_drop_yes")}
          disabled={isBusy}
          onPress={() => void run(decline)}
          testID="coupon-drop-yes"
        />
        <Btn block title={t("place_cancel")} disabled={isBusy} onPress={() => setAsked(false)} />
      </Pair>
      <StatusLine {...said} testID="coupon-drop-said" />
    </InSight>
  );
}

function Outcome({
  claim: { vt, title },
  status,
  discount,
  pts_spent,
  pts_reward,
}: CouponState & { claim: CouponClaim }) {
  const c = usePalette();
  const { close } = useNav();
  const isRedeemed = status === "redeemed";
  // Whatever is neither redeemed nor expired is worded as dropped.
  const word = isRedeemed ? "cpn_st_redeemed" : status === "expired" ? "cpn_st_expired" : "cpn_st_dropped";
  // A missing or zero amount leaves a falsy entry that is filtered out below, so nobody reads of 0
  // points.
  const lines: ReactNode[] = [
    // The server writes the sum with its currency, or leaves that to the phone.
    discount && t("cpn_got_discount", { v: typeof discount === "number" ? money(discount) : discount }),
    pts_spent && t("cpn_got_pts_spent", { n: pts_spent }),
    pts_reward && t("cpn_got_pts_reward", { n: pts_reward }),
  ];
  return (
    <Card testID="coupon-outcome">
      <Txt size={FS.xxl} weight="800" color={isRedeemed ? c.accent : c.muted} center>
        {t(word)}
      </Txt>
      <Txt center>{[vt, title].filter(Boolean).join(" · ")}</Txt>
      {isRedeemed &&
        lines.filter(Boolean).map((line) => (
          <Txt key={String(line)} center>
            {line}
          </Txt>
        ))}
      <Btn block title={t("close")} onPress={close} testID="coupon-close" />
    </Card>
  );
}

const styles = StyleSheet.create({
  code: { alignItems: "center" },
  tile: { borderRadius: R.md, overflow: "hidden" },
  digits: { letterSpacing: 4 },
});
