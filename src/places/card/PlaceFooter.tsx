/*
 * Draws the buttons at the foot of a place: a main one, and sharing beside it. The main button
 * depends on pickMode: while the user is choosing a home or work it keeps the place as that,
 * otherwise it starts the way there. It needs just the shown place, not the loaded card, and
 * follows `shown` as details arrive.
 */
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { leadTo } from "../../map/leadTo";
import { pickMode } from "../../nav/saved/homework";
import { sharePlace } from "../../sharing/share";
import { Btn, StatusLine, usePress } from "../../ui/kit";
import { SP } from "../../ui/theme";
import type { OpenPlace } from "../data/shownPlace";
import { keepAs } from "./homeWork";

/** What most people came for: the way there. It is offered before anything else is known of the place. */
export function PlaceFooter({ place: { shown }, onDone }: { place: OpenPlace; onDone: () => void }) {
  const place = useSource(shown);
  const mode = useSource(pickMode);
  // Keeping and sharing each have a press of their own, so a share under way disables the share
  // button alone. The status line below belongs to the keeping.
  const { run, said } = usePress();
  const sharing = usePress();
  const { lat, lon, name, poiId, cat } = place;
  const lead = () => {
    // The screen is told to close first; leadTo is not awaited, so finding the way does not hold
    // the closing up.
    onDone();
    // A point without a name gets a general one, as the destination needs a text. Without a poiId
    // the spread adds nothing, so the key is absent rather than undefined.
    const to = { lat, lon, name: name ?? t("dest_map_point"), ...(poiId && { poiId }) };
    void leadTo(to, "place_screen", "PlaceScreen.lead.pos");
  };
  // The result of sharing is turned into null, which leaves nothing to be said about it.
  const share = () => sharing.run(() => sharePlace({ lat, lon, name, id: poiId, cat }).then(() => null));
  return (
    <>
      <View style={styles.buttons}>
        <View style={styles.main}>
          {mode ? (
            <Btn
              // The second of two quick touches must not set off.
              key="pick"
              lg
              block
              variant="primary"
              icon={mode === "home" ? "home" : "briefcase"}
              title={t(`hw_make_${mode}`)}
              onPress={() => void run(() => keepAs(mode, place))}
              testID="place-pick"
            />
          ) : (
            <Btn
              lg
              block
              variant="primary"
              icon="nav"
              title={t("tap_lead_here")}
              onPress={lead}
              testID="place-lead"
            />
          )}
        </View>
        <Btn
          block
          title={t("share_btn")}
          disabled={sharing.isBusy}
          onPress={() => void share()}
          testID="place-share"
        />
      </View>
      <StatusLine {...said} center />
    </>
  );
}

const styles = StyleSheet.create({
  // Large texts take a line for each.
  buttons: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", gap: SP.s2 },
  main: { flexGrow: 1 },
});
