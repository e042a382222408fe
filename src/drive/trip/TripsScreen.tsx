/*
 * Lists the user's past trips and hands a chosen one on to be shown. The loader asks the server
 * and gives either the failed reply or the bare rows, which the screen turns into cards. While
 * there are no rows, or when there is an error, the list's header explains why.
 */
import { memo } from "react";
import { StyleSheet } from "react-native";
import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { twoDecimals } from "../../core/twoDecimals";
import { plainMomentText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Card, List, ScreenState, Txt, useLoaded } from "../../ui/kit";
import { FS, type Palette, SP, usePalette } from "../../ui/theme";
import { type TripRow, trips } from "./api";
import { show } from "./tripBus";

interface TripsScreenProps {
  c?: Palette;
  /** A trip was chosen: the map shows it. */
  onDone: () => void;
}

const past = createLoader({
  async ask() {
    const reply = await trips();
    return failed(reply) ? reply : reply.trips;
  },
});

/** The user's past trips, as the server has them. It fills its sheet. */
export function TripsScreen({ c: own, onDone }: TripsScreenProps) {
  const c = usePalette(own);
  // Null rows mean that no answer has come yet, an empty list that there are no trips. Should
  // there be rows and an error together, the failure card stands above the rows.
  const { value: rows, error } = useLoaded(past, { eachOpening: true });

  const choose = (id: string) => {
    // The id is passed on before onDone, so the choice is already made when the owner of this
    // screen reacts.
    show(id);
    onDone();
  };
  return (
    <List
      c={c}
      gap={SP.s3}
      items={rows ?? []}
      keyOf={({ id }) => id}
      renderItem={(row) => <TripCard c={c} row={row} onPress={() => choose(row.id)} />}
      header={
        rows?.length && !error ? null : <NoTrips c={c} hasFailed={error !== null} isLoading={rows === null} />
      }
      testID="trips"
    />
  );
}

function NoTrips({ c, hasFailed, isLoading }: { c: Palette; hasFailed: boolean; isLoading: boolean }) {
  // Checked before isLoading, because rows can still be null after a failure, and the busy state
  // would then hide it.
  if (hasFailed) {
    return (
      <Card c={c} testID="trips-failed">
        <Txt c={c} dim>
          {t("trips_err")}
        </Txt>
      </Card>
    );
  }
  if (isLoading) return <ScreenState c={c} busy text="" />;
  return (
    <Card c={c} style={styles.empty} testID="trips-empty">
      <Icon name="route" color={c.muted} size={28} />
      <Txt c={c} dim center>
        {t("trips_empty")}
      </Txt>
      <Txt c={c} size={FS.sm} dim center>
        {t("trips_empty_hint")}
      </Txt>
    </Card>
  );
}

interface TripCardProps {
  c: Palette;
  row: TripRow;
  onPress: () => void;
}

const TripCard = memo(function TripCard({ c, row, onPress }: TripCardProps) {
  const { id, from, km, city, points } = row;
  // A missing km gives false and a missing city undefined; the filter drops both along with the
  // separator. A distance of 0 is still shown, as only undefined counts as missing.
  const about = [km !== undefined && t("trips_km", { km: twoDecimals(km) }), city]
    .filter(Boolean)
    .join("  ·  ");
  return (
    <Card c={c} onPress={onPress} style={styles.trip} testID={`trip-${id}`}>
      <Txt c={c} weight="700">
        {plainMomentText(from)}
      </Txt>
      <Txt c={c} size={FS.sm} dim numberOfLines={2}>
        {about}
      </Txt>
      {points !== undefined && (
        <Txt c={c} size={FS.sm} weight="700" color={c.accent}>
          {t("points_award", { pts: twoDecimals(points) })}
        </Txt>
      )}
    </Card>
  );
});

const styles = StyleSheet.create({
  trip: { gap: SP.s1 },
  empty: { alignItems: "center", paddingVertical: SP.s6 },
});
