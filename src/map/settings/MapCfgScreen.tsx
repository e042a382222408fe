// Every setting of the map on one page. Each is stored at once, and the map beneath takes it over.
import { mark } from "../../core/featureMarks";
import { switches } from "../../core/kept/switches";
import { lang } from "../../core/language";
import { useSource } from "../../core/screens/useSource";
import { CategoryTable, type Column } from "../../drive/CategoryTable";
import { categoryList } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Card, Heading, Labelled, MenuCard, MenuItem, Seg, ToggleRow, Txt } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { mapChoices } from "../style/mapChoices";
import { type Names, setNames } from "../style/mapStyles";
import { DayNightCard, type DayNightCardProps } from "./DayNightCard";
import { StyleCard } from "./StyleCard";

/**
 * Outside the component, so that the table gets the same array at every render.
 */
const COLUMNS: readonly Column[] = [{ column: "m" }];

/**
 * Makes the handler of a switch: it marks the use, whether turned on or off, and then writes the
 * value without waiting for it. The name is that of the mark and need not match the switch: the
 * tilt row marks "nav_pitch" and writes `pitch3d`.
 */
const switched = (name: string, set: (on: boolean) => unknown) => (on: boolean) => {
  mark(name);
  void set(on);
};

/**
 * The props go on to DayNightCard untouched; the other cards read their own sources. The row for
 * hazards calls its hook within the JSX, so it has to be rendered every time: put behind a
 * condition, it would change the number of hooks between renders.
 */
export function MapCfgScreen(daynight: DayNightCardProps) {
  const { open } = useNav();
  const { hasTraffic, is3d, autoZoom, names } = useSource(mapChoices);
  // Either is enough: the app in Thai or the map's names in Thai. The card for readable places is
  // then left out, though its switch keeps its value.
  const readsThai = lang() === "th" || names === "th";
  return (
    <>
      <DayNightCard {...daynight} />
      <StyleCard />
      <NamesCard names={names} />
      <Card>
        <ToggleRow
          title={t("map_traffic")}
          note={t("map_paid_title")}
          value={hasTraffic}
          onChange={switched("traffic", switches.traffic.write)}
          testID="traffic"
        />
      </Card>
      <MenuCard>
        <MenuItem
          icon="arrow-down"
          title={t("off_title")}
          note={t("off_hint")}
          noteLines={6}
          onPress={() => open("offline")}
          last
          testID="open-offline"
        />
      </MenuCard>
      <Card>
        <ToggleRow
          title={t("nav_persp")}
          note={t("nav_idle_sub")}
          value={is3d}
          onChange={switched("nav_pitch", switches.pitch3d.write)}
          testID="tilt"
        />
        <ToggleRow
          title={t("nav_autozoom")}
          value={autoZoom}
          onChange={switched("nav_autozoom", switches.autoZoom.write)}
          testID="auto-zoom"
        />
      </Card>
      {!readsThai && <ReadableCard />}
      <Card>
        <ToggleRow
          title={t("rep_hazards_only")}
          note={t("rep_hazards_only_note")}
          value={useSource(switches.hazardsOnly.source)}
          onChange={switched("rep_hazards_only", switches.hazardsOnly.write)}
          testID="hazards-only"
        />
      </Card>
      <Categories />
    </>
  );
}

/**
 * Russian has three choices, every other language two. A stored "en" is shown as "own" outside
 * Russian, but it is not rewritten, so it shows as "en" again once the app is in Russian.
 */
function NamesCard({ names }: { names: Names }) {
  const isRussian = lang() === "ru";
  const choose = (choice: Names) => {
    mark("map_latin");
    void setNames(choice);
  };
  return (
    <Card>
      <Labelled caption={t("map_latin")} note={t(isRussian ? "map_latin_hint3" : "map_latin_hint")}>
        <Seg
          items={[
            { key: "own", label: t("map_names_own") },
            ...(isRussian ? [{ key: "en" as const, label: t("map_names_en") }] : []),
            { key: "th", label: t("map_names_th") },
          ]}
          // Everybody else's own names are the English ones.
          value={names === "en" && !isRussian ? "own" : names}
          onChange={choose}
          testID="map-names"
        />
      </Labelled>
    </Card>
  );
}

/**
 * A component of its own, since it comes and goes with `readsThai`: its hook may do so only
 * together with a whole component.
 */
const ReadableCard = () => (
  <Card>
    <ToggleRow
      title={t("readable_row")}
      note={t("readable_hint")}
      value={useSource(switches.readable.source)}
      onChange={switched("map_readable", switches.readable.write)}
      testID="readable-only"
    />
  </Card>
);

/**
 * The heading and the hint stand there from the start; the table and the note on zoom wait until
 * the list has at least one category.
 */
function Categories() {
  const hasCategories = useSource(categoryList, (all) => all.length > 0);
  return (
    <>
      <Heading title={t("map_cats_head")} />
      <Txt size={FS.sm} dim>
        {t("map_cats_hint")}
      </Txt>
      {hasCategories && (
        <>
          <CategoryTable columns={COLUMNS} />
          <Txt size={FS.cap} dim>
            {t("map_zoom_hint")}
          </Txt>
        </>
      )}
    </>
  );
}
