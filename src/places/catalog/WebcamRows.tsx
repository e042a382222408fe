/*
 * Lists live cameras, with chips that narrow them to one category. One request brings all of them;
 * the categories, their counts and the filtered rows are worked out from that answer at each
 * render, so pressing a chip asks the server nothing. A row hands its camera either to `watch` or
 * to `onPlace`, which the screen around it uses to open the place.
 */
import { memo, useCallback, useState } from "react";
import { StyleSheet, View } from "react-native";
import { uiLang } from "../../core/language";
import { createLoader } from "../../core/screens/loaded";
import { labelOf } from "../../drive/categories";
import { t, textIn } from "../../i18n/engine";
import { Btn, Card, Chip, ChipRow, List, Pair, ScreenState, Tag, Txt, useLoaded } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import type { WebcamRecord } from "../data/offlineWebcams";
import { fetchWebcams } from "../data/webcams";
import { nameOf, watch } from "../watchWebcam";
import { findHere } from "./placeList";

/**
 * One constant array, so the list gets the same empty value at each render until the cameras
 * arrive.
 */
const NONE: readonly WebcamRecord[] = [];
/**
 * Shares one state with the category names, so it has to differ from all of them.
 */
const ALL = "all";
const keyOf = ({ id }: WebcamRecord): string => id;
/**
 * A name made for cameras comes first, in the language of the interface; a category without one
 * takes its general label.
 */
const kindOf = (cat: string): string => textIn(uiLang(), `webcam_subcat_${cat}`) ?? labelOf(cat);

const createWebcamList = () =>
  createLoader<readonly WebcamRecord[]>({
    // The position is looked for but not waited for, so the cameras come just as fast without it.
    ask() {
      // The line above the list says whether that is known.
      void findHere();
      return fetchWebcams();
    },
  });

/** Live cameras, wherever they are. `onPlace` stays the same one. */
export function WebcamRows({ onPlace }: { onPlace: (webcam: WebcamRecord) => void }) {
  const [list] = useState(createWebcamList);
  const { value } = useLoaded(list, { eachOpening: true });
  // What was pressed last, not what is in force: it is kept while `filter` falls back to all, and
  // counts again once a newer list has that kind.
  const [chosen, setChosen] = useState(ALL);
  const all = value ?? NONE;
  // In the order they first appear. Four cameras of the kinds beach, none, beach and port give
  // chips for all (4), beach (2) and port (1); the one without a kind is found under all.
  const cats = [...new Set(all.map(({ cat }) => cat))].filter(Boolean);
  // A newer list may have none of that kind.
  const filter = cats.includes(chosen) ? chosen : ALL;
  // Lit by `filter` and not by `chosen`, so that after a fallback the chip for all is the one that
  // is on.
  const chip = (cat: string, name: string, count: number) => (
    <Chip
      key={cat}
      label={`${name} (${count})`}
      on={cat === filter}
      onPress={() => setChosen(cat)}
      testID={`webcams-${cat}`}
    />
  );
  // Does not depend on the filter, so a pressed chip leaves the rows that stay undrawn.
  const draw = useCallback(
    (webcam: WebcamRecord) => <WebcamRow webcam={webcam} onPlace={onPlace} />,
    [onPlace],
  );
  // With a single category there is nothing to choose and the chips are left out. A filter in
  // force matches at least one camera, so the empty text means that there are none whatsoever.
  return (
    <List
      items={filter === ALL ? all : all.filter(({ cat }) => cat === filter)}
      keyOf={keyOf}
      renderItem={draw}
      header={
        cats.length > 1 ? (
          <View style={styles.chips}>
            <ChipRow>
              {chip(ALL, t("webcam_subcat_all"), all.length)}
              {cats.map((cat) => chip(cat, kindOf(cat), all.filter((webcam) => webcam.cat === cat).length))}
            </ChipRow>
          </View>
        ) : null
      }
      empty={value ? <ScreenState icon="camera" text={t("webcam_empty")} /> : <ScreenState busy />}
      testID="webcam-rows"
    />
  );
}

interface WebcamRowProps {
  webcam: WebcamRecord;
  onPlace: (webcam: WebcamRecord) => void;
}

const WebcamRow = memo(function WebcamRow({ webcam, onPlace }: WebcamRowProps) {
  const c = usePalette();
  const { id, cat, attribution } = webcam;
  return (
    <Card testID={`webcam-${id}`}>
      <View style={styles.line}>
        <View style={[styles.dot, { backgroundColor: c.danger }]} />
        <Txt size={FS.sm} weight="800" color={c.danger} style={styles.live}>
          {t("webcam_live")}
        </Txt>
        {cat ? <Tag label={kindOf(cat)} /> : null}
      </View>
      <Txt weight="800">{nameOf(webcam)}</Txt>
      {attribution ? (
        <Txt size={FS.sm} dim>
          {attribution}
        </Txt>
      ) : null}
      <Pair>
        <Btn
          block
          variant="primary"
          icon="play"
          title={t("webcam_watch")}
          onPress={() => void watch(webcam)}
          testID={`webcam-watch-${id}`}
        />
        <Btn block icon="info" title={t("webcam_venue_card")} onPress={() => onPlace(webcam)} />
      </Pair>
    </Card>
  );
});

/**
 * `live` takes the free width and so pushes the category tag to the far edge.
 */
const styles = StyleSheet.create({
  chips: { paddingBottom: SP.s3 },
  line: { flexDirection: "row", alignItems: "center", gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  live: { flex: 1 },
});
