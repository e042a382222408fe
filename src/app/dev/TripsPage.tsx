// What people see of their trips, on buttons: ?page=trips&lang=th&dark=1.
import { useEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { setLang, type UiLang } from "../../core/language";
import { AutoSwitchToast } from "../../drive/trip/AutoSwitchToast";
import { MedalToast } from "../../drive/trip/MedalToast";
import { warnBeforeTrip } from "../../drive/trip/rainWarning";
import { type TripSum, TripSummary } from "../../drive/trip/TripSummary";
import { TripsScreen } from "../../drive/trip/TripsScreen";
import { onShow } from "../../drive/trip/tripBus";
import { t } from "../../i18n/engine";
import { NavProvider, useNav } from "../../navigation/NavContext";
import { ScreenSheet } from "../../navigation/ScreenSheet";
import { startOption } from "../../platform/startOption";
import { BeneathSheets, Btn, StatusLine } from "../../ui/kit";
import { type Palette, SP } from "../../ui/theme";
import type { DevPageProps } from "./DevPages";

/**
 * Has a trip id and a medal. The short trip further down has neither and no points, so the two
 * buttons show the summary in its fullest and its barest form.
 */
const TRIP: TripSum = { tripId: "made-up", km: 48.27, min: 83, pts: 24.1, medal: 100 };

/**
 * Content is mounted only after the language is set, so its very first render already finds the
 * right texts.
 */
export function TripsPage({ c }: DevPageProps) {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    // Without the option the promise is resolved at once and the current language stays. The cast
    // checks nothing: the code from the option goes to setLang as it was typed.
    const lang = startOption("lang");
    void (lang ? setLang(lang as UiLang) : Promise.resolve()).then(() => setReady(true));
  }, []);
  return isReady ? (
    <NavProvider>
      <Content c={c} />
    </NavProvider>
  ) : null;
}

/**
 * A component of its own because useNav has to be called below the NavProvider that TripsPage puts
 * around it.
 */
function Content({ c }: { c: Palette }) {
  const { open, closeAll } = useNav();
  // Null means that there is no summary to show. Closing the summary sets it back to null, so the
  // same trip can be opened again.
  const [sum, setSum] = useState<TripSum | null>(null);
  // One state for both toasts, so they can never be on screen together: asking for the other one
  // replaces the first. A second press for the toast already shown changes nothing.
  const [toast, setToast] = useState<"medal" | "switch" | null>(null);
  // Written from two sides, by the map request below and by TripSummary through onNote. The later
  // one replaces the earlier.
  const [note, setNote] = useState("");
  // No map is mounted here, so a request to show a trip on it is only written down. What onShow
  // returns goes to React as the cleanup of the effect.
  useEffect(() => onShow((id) => setNote(`Shown on the map: ${id}`)), []);
  const endToast = () => setToast(null);
  // The sheet opens by name: "tripsbox" in open() and the id of the ScreenSheet have to be the
  // same. The toasts and sheets stand outside of BeneathSheets, which holds only the page itself.
  return (
    <View style={styles.fill}>
      <BeneathSheets c={c}>
        <ScrollView contentContainerStyle={styles.page}>
          <Action title={t("btn_trips")} id="open-trips" onPress={() => open("tripsbox")} />
          <Action title="A long trip with a medal" id="open-summary" onPress={() => setSum(TRIP)} />
          <Action
            title="A trip around the block"
            id="open-short-summary"
            onPress={() => setSum({ km: 0.04, min: 2, pts: 0 })}
          />
          <Action title="A medal" id="show-medal" onPress={() => setToast("medal")} />
          <Action title="Another vehicle" id="show-switch" onPress={() => setToast("switch")} />
          <Action title="Is there rain ahead?" id="ask-rain" onPress={() => void warnBeforeTrip()} />
          <StatusLine text={note} testID="note" />
        </ScrollView>
      </BeneathSheets>
      {toast === "medal" && <MedalToast c={c} km={100} bottom={SP.s8} onDone={endToast} />}
      {toast === "switch" && <AutoSwitchToast c={c} veh="moto" bottom={SP.s8} onDone={endToast} />}
      <ScreenSheet id="tripsbox" c={c} title={t("btn_trips")} fills>
        <TripsScreen onDone={closeAll} />
      </ScreenSheet>
      <TripSummary c={c} sum={sum} onClose={() => setSum(null)} onNote={setNote} />
    </View>
  );
}

const Action = ({ title, id, onPress }: { title: string; id: string; onPress: () => void }) => (
  <Btn block title={title} onPress={onPress} testID={id} />
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { padding: SP.s4, gap: SP.s2 },
});
