/*
 * Draws the state of stopSearch: a row of categories, and under it a hint, a trouble or the places
 * found. A press on a category starts a search, and the panel follows as the state changes. A
 * press on a place goes to stopPick, which closes this panel and works out the offer.
 */
import { useEffect } from "react";
import { ScrollView, StyleSheet } from "react-native";
import * as netState from "../../core/asking/netState";
import { useSource } from "../../core/screens/useSource";
import { emojiOf, labelOf } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { SP } from "../../ui/theme";
import { withEmoji } from "../chips/ChipsRow";
import { MapChip } from "../chips/MapChip";
import {
  ResultRow,
  ResultsNote,
  ResultsPanel,
  type ResultsPlace,
  ResultsTrouble,
} from "../controls/ResultsPanel";
import { stopPick } from "./stopOffer";
import { closeStops, lookAgain, STOP_CATS, stopSearch, stopSearchLoad } from "./stopSearch";

/** What lies along the next stretch of the route. */
export function StopPanel({ place }: { place: ResultsPlace }) {
  const { isOpen, cat, isSearching, found, trouble } = useSource(stopSearch);
  // Listens while mounted, even when the panel is closed. lookAgain acts only when a category has
  // a trouble, so coming back online repeats a failed search and leaves a good list alone.
  useEffect(() => netState.onChange((state) => state === "online" && lookAgain()), []);
  if (!isOpen) return null;
  // `found` is null while searching and after a failure, so "none" appears only for an empty
  // answer, not for one that is still to come.
  return (
    <ResultsPanel
      place={place}
      title={t("stop_search")}
      isSearching={isSearching}
      onClose={closeStops}
      choice={
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.cats}>
          {STOP_CATS.map((key) => (
            <MapChip
              key={key}
              label={withEmoji(key)}
              isOn={key === cat}
              onPress={() => void stopSearchLoad(key)}
              testID={`stop-cat-${key}`}
            />
          ))}
        </ScrollView>
      }
      testID="stops"
    >
      {!cat && <ResultsNote text={t("stop_pick")} />}
      {trouble && <ResultsTrouble trouble={trouble} onRetry={lookAgain} testID="stops-retry" />}
      {found?.length === 0 && <ResultsNote text={t("stop_none")} />}
      {found?.map((candidate, row) => (
        <ResultRow
          key={candidate.id}
          emoji={emojiOf(candidate.cat)}
          name={candidate.name || labelOf(candidate.cat)}
          cost={t("stop_detour", { n: candidate.addMin })}
          onPress={() => void stopPick(candidate)}
          testID={`stop-${row}`}
        />
      ))}
    </ResultsPanel>
  );
}

const styles = StyleSheet.create({
  // On one line: on a low screen two would leave no room for what is found.
  cats: { gap: SP.s2, paddingBottom: SP.s2 },
});
