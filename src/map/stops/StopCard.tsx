/*
 * Draws stopOffer as a card over the map: a line while the way is worked out, then the stop with
 * its extra minutes, or the question whether the present stop shall go. The card keeps no state of
 * its own. Its buttons call into stopOffer, which sets the offer to null at once, and with that
 * the card is gone.
 */
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { routeState } from "../../nav/routeState";
import { Btn, Pair, Txt } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { FloatingCard } from "../controls/FloatingCard";
import { BESIDE_BUTTONS } from "../controls/RoundButton";
import { dismissOffer, removeNow, stopOffer, takeOffer } from "./stopOffer";

/** Whether to stop there, once it is known what that costs, or not to stop there after all. */
export function StopCard({ bottom }: { bottom: number }) {
  const offer = useSource(stopOffer);
  const stop = useSource(routeState, (route) => route.stop);
  // Stays below both hooks, which have to run at every render.
  if (!offer) return null;
  if (offer.what === "wait") {
    return (
      <FloatingCard bottom={bottom} style={styles.card} testID="stop-wait">
        <Txt dim aria-live="polite">
          {t("chip_wait")}
        </Txt>
      </FloatingCard>
    );
  }
  const isOffer = offer.what === "offer";
  // An offered stop is not on the route yet, so its name comes with the offer; the one to be
  // removed is read from the route.
  const name = isOffer ? offer.stop.name : stop?.name;
  return (
    <FloatingCard bottom={bottom} style={styles.card} testID="stop-card">
      <View>
        <Txt size={FS.md} weight="800" numberOfLines={2}>
          {name}
        </Txt>
        {isOffer && (
          <Txt size={FS.sm} dim>
            {t(offer.viaFast ? "stop_add_fast" : "stop_add", { n: offer.addMin })}
          </Txt>
        )}
      </View>
      <Pair>
        {isOffer ? (
          <Btn block variant="primary" title={t("stop_go")} onPress={takeOffer} testID="stop-go" />
        ) : (
          <Btn
            block
            variant="danger"
            title={t("stop_remove")}
            onPress={() => void removeNow()}
            testID="stop-remove"
          />
        )}
        <Btn block title={t("cancel")} onPress={dismissOffer} testID="stop-cancel" />
      </Pair>
    </FloatingCard>
  );
}

const styles = StyleSheet.create({
  card: { right: BESIDE_BUTTONS },
});
