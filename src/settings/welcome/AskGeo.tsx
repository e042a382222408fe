// Asks for the location, with the reason, once and in plain words. Whatever the answer, the map follows.
import { useEffect, useEffectEvent, useState } from "react";
import { t } from "../../i18n/engine";
import { links } from "../../platform/links";
import { location } from "../../platform/location";
import { Btn, useBack } from "../../ui/kit";
import { Slide } from "./Slide";

async function ask(): Promise<void> {
  // Once the system no longer lets the app ask, a request would show no dialog, so the app's
  // settings are opened instead.
  const { status, canAskAgain } = await location.foreground.get();
  if (status === "granted") return;
  await (canAskAgain ? location.foreground.request() : links.openAppSettings());
}

export function AskGeo({ onDone }: { onDone: () => void }) {
  const [isBusy, setBusy] = useState(false);
  const end = useEffectEvent(onDone);
  // With the location already granted the screen passes itself by. If the status cannot be read,
  // it simply stays.
  useEffect(() => {
    location.foreground.get().then(
      ({ status }) => status === "granted" && end(),
      () => {},
    );
  }, []);
  // Going back counts as "later".
  useBack(true, () => {
    onDone();
    return true;
  });
  const allow = async () => {
    // Stays set, as onDone follows in any case: a failed request is swallowed so that nobody gets
    // stuck here.
    setBusy(true);
    await ask().catch(() => {});
    onDone();
  };
  return (
    <Slide icon="map" heading={t("onb3_h")} text={t("onb3_t")}>
      <Btn
        lg
        block
        variant="primary"
        title={t("onb3_btn")}
        disabled={isBusy}
        onPress={() => void allow()}
        testID="geo-allow"
      />
      <Btn block variant="ghost" title={t("onb3_later")} onPress={onDone} testID="geo-later" />
    </Slide>
  );
}
