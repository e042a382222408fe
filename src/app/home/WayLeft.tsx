// The way to the destination in two lines: how long it takes, how far it is and when it ends.
import { StyleSheet, useWindowDimensions, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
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
/** On such a screen hours and minutes have little room beside the knob, in Thai above all. */
const LEAST_TIME = 0.36;

/** "Less than a minute" does not fit there. */
const timeText = (mins: number): string => (mins < 0.5 ? `< ${fmtDur(1)}` : fmtDur(mins));

/** Takes its line all the same. */
const NOTHING = "\u00a0";

interface WayLeftProps {
  /** Before the trip there is room for the word, too. */
  saysArrival?: boolean;
}

export function WayLeft({ saysArrival = false }: WayLeftProps) {
  const isSplit = useWindowDimensions().width < WIDE && saysArrival;
  const c = usePalette();
  const byRoad = useSource(routeState, hasLine);
  const straight = useSource(routeState, straightWay);
  const time = useSource(eta, ({ mins }) => timeText(mins));
  const length = useSource(eta, ({ km }) => fmtKm(km));
  const arrival = useSource(eta, ({ at }) => (saysArrival ? `${t("route_arrive")} ${at}` : at));
  // As many lines before the way is known: the map beneath must not shift when it comes.
  const [first, second] = byRoad ? [length, arrival] : [t("route_straight_line"), ""];
  return (
    <View style={styles.lines}>
      <Txt size={FS_HUD.navEta} weight="800" color={c.accent} fit={LEAST_TIME} testID="way-time">
        {byRoad ? time : straight}
      </Txt>
      <Txt size={FS_HUD.navSub} weight="600" fit={0.6} testID="way-length">
        {isSplit ? first : [first, second].filter(Boolean).join(" · ")}
      </Txt>
      {isSplit && (
        <Txt size={FS_HUD.navSub} weight="600" fit={0.6}>
          {second || NOTHING}
        </Txt>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ lines: { alignSelf: "stretch" } });
