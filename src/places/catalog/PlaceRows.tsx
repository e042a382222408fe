import { useCallback, useEffect, useState } from "react";
import type { LatLon } from "../../core/here/position";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { List, ListMore, ScreenState, useLoaded, useSheetScrollTop } from "../../ui/kit";
import type { CatalogItem } from "../api";
import { PlaceRow } from "./PlaceRow";
import { createPlaceList, here, onRemoved, published } from "./placeList";

interface PlaceRowsProps {
  cat: string;
  /** Around it; otherwise around the user. */
  chosen: LatLon | null;
  canWrite: boolean;
  /** Stays the same one. */
  onPress: (row: CatalogItem) => void;
}

const NONE: readonly CatalogItem[] = [];
const keyOf = ({ id }: CatalogItem): string => id;

/** Each category and each point has a list of its own: give this another key for another one. */
export function PlaceRows({ cat, chosen, canWrite, onPress }: PlaceRowsProps) {
  const [list] = useState(() => createPlaceList(cat, chosen));
  const { items, error } = useLoaded(list, { eachOpening: true, changes: published });
  useEffect(
    () =>
      onRemoved(({ lat, lon, name }) => {
        // Others may lie in the same building.
        const isIt = (row: CatalogItem) => row.lat === lat && row.lon === lon && (!name || row.name === name);
        list.change((rows) => rows.filter((row) => !isIt(row)));
      }),
    [list],
  );
  const mine = useSource(here);
  const from = chosen ?? mine;
  // Opened elsewhere, it has other rows at its top, and would stay where it was scrolled to.
  const scrollToTop = useSheetScrollTop();
  const nearest = items?.[0]?.id;
  useEffect(() => {
    if (nearest) scrollToTop();
  }, [nearest, scrollToTop]);
  const draw = useCallback(
    (row: CatalogItem) => <PlaceRow row={row} cat={cat} from={from} canWrite={canWrite} onPress={onPress} />,
    [cat, from, canWrite, onPress],
  );
  return (
    <List
      items={items ?? NONE}
      keyOf={keyOf}
      renderItem={draw}
      footer={<ListMore list={list} testID="catalog-more" />}
      empty={
        items ? (
          <ScreenState icon="map-pin" text={t("catalog_empty")} testID="catalog-empty" />
        ) : error ? (
          <ScreenState text={t("net_err")} onRetry={() => void list.load()} testID="catalog-failed" />
        ) : (
          <ScreenState busy />
        )
      }
      testID="catalog-rows"
    />
  );
}
