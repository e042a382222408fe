// For owners of a business: an ad at this place, to see how it looks.
import { useState } from "react";
import { isOwnerAccount } from "../../ads/data/owner";
import { createDemo } from "../../ads/data/ownerDemo";
import { t } from "../../i18n/engine";
import { Btn, StatusLine, usePress } from "../../ui/kit";
import type { PlaceCard } from "../api";
import type { ShownPlace } from "../data/shownPlace";

export function DemoAdButton({ place, card }: { place: ShownPlace; card: PlaceCard }) {
  const { isBusy, said, run } = usePress();
  // Asked once on mounting: an account that changes later has no effect until the button is
  // mounted anew.
  const [mayAdvertise] = useState(isOwnerAccount);
  // Stands after both hooks, so that their order is the same on every render.
  if (!mayAdvertise) return null;
  const { lat, lon, name, cat } = place;
  // The point, name and category come from the shown place, the phone from its card. Success and
  // failure both show the message that came back, and differ in tone.
  const make = async () => {
    const { ok, msg } = await createDemo({ lat, lon, name, cat, phone: card.place?.phone });
    return { text: msg, tone: ok ? "dim" : "danger" } as const;
  };
  return (
    <>
      <Btn
        block
        variant="ghost"
        icon="sparkles"
        title={t(isBusy ? "ad_demo_busy" : "ad_demo_btn")}
        disabled={isBusy}
        onPress={() => void run(make)}
        testID="place-demo"
      />
      <StatusLine {...said} testID="place-demo-said" />
    </>
  );
}
