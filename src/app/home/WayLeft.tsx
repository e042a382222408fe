// The way to the destination in two lines: how long it takes, how far it is and when it ends.
import { StyleSheet, useWindowDimensions, View } from "react-native";
import { useSource } from "../../core/useSource";
import { t } from "../../i18n/engine";
import { fmtDur, fmtKm } from "../../i18n/numberTexts";
import { type RouteState, routeState } from "../../nav/routeState";
import { Txt } from "../../ui/kit";
import { FS_HUD, usePalette } from "../../ui/theme";
import { eta } from "../root/eta";

const hasLine = ({ line }: RouteState): boolean => line !== null;

/** Without a route all that is known is how far it is as the crow flies. */
const straightWay = ({ dest, remainKm }: RouteState): string =>
  remainKm !== null ? fmtKm(remainKm) : dest?.name || t("dest_generic");

/** Where the screen is narrower, distance and time of arrival do not fit on one line. */
const WIDE = 400;

interface WayLeftProps {
  /** Before the trip there is room for the word, too. */
  saysArrival?: boolean;
}

export function WayLeft({ saysArrival = false }: WayLeftProps) {
  const isNarrow = useWindowDimensions().width < WIDE;
  const c = usePalette();
  const byRoad = useSource(routeState, hasLine);
  const straight = useSource(routeState, straightWay);
  const time = useSource(eta, ({ mins }) => fmtDur(mins));
  const way = useSource(eta, ({ km, at }) =>
    saysArrival ? `${fmtKm(km)}${isNarrow ? "\n" : " · "}${t("route_arrive")} ${at}` : `${fmtKm(km)} · ${at}`,
  );
  return (
    <View style={styles.lines}>
      <Txt size={FS_HUD.navEta} weight="800" color={c.accent} fit={0.5} testID="way-time">
        {byRoad ? time : straight}
      </Txt>
      <Txt
        size={FS_HUD.navSub}
        weight="600"
        {...(byRoad && saysArrival && isNarrow ? { numberOfLines: 2 } : { fit: 0.6 })}
        testID="way-length"
      >
        {byRoad ? way : t("route_straight_line")}
      </Txt>
    </View>
  );
}

const styles = StyleSheet.create({ lines: { alignSelf: "stretch" } });
