import { useEffect, useRef, useState } from "react";
import { t } from "../../i18n/engine";
import { ScreenState, useIsSheetOpen, useLoaded } from "../../ui/kit";
import { access, type CashierMe, refresh } from "./access";
import { errText, type Redemption, type Scan } from "./api";
import { Deal } from "./Deal";
import { History } from "./History";
import { Receipt } from "./Receipt";
import { TillHome } from "./TillHome";

/** Where a merchant's cashier redeems the coupons of guests, one after another. */
export function CashierScreen() {
  const { value: me, error } = useLoaded(access, { eachOpening: true });
  if (me?.cashier) return <Till me={me} />;
  if (!me && !error) return <ScreenState busy />;
  if (!me && error) return <ScreenState text={errText(error)} onRetry={() => void refresh(true)} />;
  const text = me?.refusal ? errText(me.refusal) : t("cash_revoked");
  return <ScreenState icon="ticket" text={text} testID="till-closed" />;
}

/** The guest who is being served: first the coupon, then what it came to. Null between two guests. */
type Guest = { scan: Scan } | { redemption: Redemption } | null;

function Till({ me }: { me: CashierMe }) {
  const [guest, setGuest] = useState<Guest>(null);
  const [isHistory, setHistory] = useState(false);
  const isOpen = useIsSheetOpen();
  const isServing = useRef(isOpen);
  useEffect(() => {
    isServing.current = isOpen;
    if (isOpen) return;
    setGuest(null);
    setHistory(false);
  }, [isOpen]);

  const next = () => setGuest(null);
  // Also behind a closed sheet: the cashier comes back and sees that it went through.
  const showReceipt = (redemption: Redemption) => setGuest({ redemption });
  if (guest && "redemption" in guest) return <Receipt redemption={guest.redemption} onNext={next} />;
  if (guest) return <Deal scan={guest.scan} onRedeemed={showReceipt} onCancel={next} />;
  return (
    <>
      <TillHome
        me={me}
        onScanned={(scan) => isServing.current && setGuest({ scan })}
        onRedeemed={showReceipt}
        onHistory={() => setHistory(true)}
      />
      <History isOpen={isHistory} isManager={me.role === "admin"} onClose={() => setHistory(false)} />
    </>
  );
}
