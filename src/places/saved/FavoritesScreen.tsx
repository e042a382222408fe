/*
 * Lists the saved spots, each as a card that leads there, makes the spot home or work, or deletes
 * it after a question. The list comes from spotList through useLoaded, and removal goes through
 * removeSpot. Each card holds its own busy states and messages, so a refusal shows on the card it
 * concerns.
 */
import { memo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { leadTo } from "../../map/leadTo";
import {
  Card,
  IconBtn,
  List,
  ScreenState,
  StatusLine,
  showDialog,
  Tap,
  Txt,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";
import { errText, type Favorite } from "../api";
import { HomeOrWorkBtn } from "../card/HomeOrWorkBtn";
import { removeSpot, spotList } from "../data/savedSpots";

const keyOf = ({ id }: Favorite): string => id;

/** The spots that the user saved on the road. It fills its sheet. */
export function FavoritesScreen({ onDone }: { onDone: () => void }) {
  // A failed reload can leave both a value and an error. Then the old spots stay, with the error
  // above them; the retry screen appears only when there are no spots to show.
  const { value: spots, error } = useLoaded(spotList, { eachOpening: true });
  // Kept in state so that the list gets the same function at each render. It holds on to the
  // onDone of the first render, so a later one is not used.
  const [draw] = useState(() => (spot: Favorite) => <SpotCard spot={spot} onDone={onDone} />);
  return (
    <List
      items={spots ?? []}
      keyOf={keyOf}
      renderItem={draw}
      header={spots && error ? <StatusLine text={errText(error)} tone="danger" testID="spots-error" /> : null}
      empty={
        spots ? (
          <ScreenState icon="star" text={t("fav_empty")} testID="spots-empty" />
        ) : error ? (
          <ScreenState text={t("fav_load_failed")} onRetry={() => void spotList.load()} />
        ) : (
          <ScreenState busy />
        )
      }
      testID="spots"
    />
  );
}

/**
 * With memo a card is drawn again from above only when its spot or onDone is another one.
 */
const SpotCard = memo(function SpotCard({ spot, onDone }: { spot: Favorite; onDone: () => void }) {
  const c = usePalette();
  // Shared by the home and work buttons, which therefore have one status line between them.
  const { said, run } = usePress();
  // A slow server must not keep home and work from being chosen.
  const removing = usePress();
  const { id, city, lat, lon } = spot;
  // An empty label also falls back to the default name, which is then used for the route and for
  // home or work as well.
  const name = spot.label || t("fav_default_label");
  // Calls onDone first and does not wait for the route, so the sheet's owner hears of the tap at
  // once.
  const lead = () => {
    onDone();
    void leadTo({ lat, lon, name }, "favorites", "FavoritesScreen.lead.pos");
  };
  const remove = () =>
    removing.run(async () => {
      // Nothing comes back when the removal succeeded, and then there is no message to show.
      const refusal = await removeSpot(id);
      return refusal && { text: errText(refusal), tone: "danger" };
    });
  // Deleting starts only from the second button of this dialog; the cross merely asks.
  const ask = () =>
    showDialog(t("fav_pin_remove"), name, [
      { text: t("cancel"), style: "cancel" },
      { text: t("delete"), style: "destructive", onPress: () => void remove() },
    ]);
  const place = { lat, lon, name, pid: null };
  return (
    <Card style={styles.card} testID={`spot-${id}`}>
      <View style={styles.line}>
        <Tap onPress={lead} style={styles.lead} testID={`spot-lead-${id}`}>
          <Txt weight="700" numberOfLines={2}>
            {name}
          </Txt>
          {city ? (
            <Txt size={FS.sm} dim numberOfLines={1}>
              {city}
            </Txt>
          ) : null}
        </Tap>
        <HomeOrWorkBtn kind="home" place={place} run={run} />
        <HomeOrWorkBtn kind="work" place={place} run={run} />
        <IconBtn
          icon="x"
          label={t("delete")}
          color={c.danger}
          disabled={removing.isBusy}
          onPress={ask}
          testID={`spot-delete-${id}`}
        />
      </View>
      <StatusLine {...said} />
      <StatusLine {...removing.said} testID="spot-said" />
    </Card>
  );
});

/**
 * The minimum height keeps the tappable part at full size also for a spot of one line without a
 * city.
 */
const styles = StyleSheet.create({
  card: { paddingVertical: SP.s2, paddingRight: SP.s1 },
  line: { flexDirection: "row", alignItems: "center" },
  lead: { flex: 1, minHeight: TAP, justifyContent: "center", paddingRight: SP.s2 },
});
