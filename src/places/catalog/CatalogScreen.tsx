// Places, live cameras or businesses to browse, around the user or around any point of the map.
import { type ReactNode, useCallback, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { LatLon } from "../../core/here/position";
import { useSource } from "../../core/screens/useSource";
import { categoryList, labelOf } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { MapPickerModal } from "../../map/picker/MapPickerModal";
import { type PlaceOpen, placeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { Icon } from "../../ui/icons/Icon";
import { Btn, IconBtn, Seg, Tap, Txt } from "../../ui/kit";
import { SHEET_COLUMN, SHEET_PADDING } from "../../ui/kit/sheetLayout";
import { FS, R, SP, TAP, usePalette } from "../../ui/theme";
import type { CatalogItem } from "../api";
import { CreatePlaceSheet, type StartingPoint } from "../create/CreatePlaceSheet";
import type { WebcamRecord } from "../data/offlineWebcams";
import { nameOf } from "../watchWebcam";
import { spotOf } from "./PlaceRow";
import { PlaceRows } from "./PlaceRows";
import { here, publish } from "./placeList";
import { WebcamRows } from "./WebcamRows";

/**
 * The tab each mode starts on. The value is also the category `PlaceRows` asks for, except
 * "webcams", which draws `WebcamRows` instead. Tabs are drawn for "places" alone, so the other two
 * modes stay on their first value.
 */
const FIRST_TAB = { places: "all", webcams: "webcams", businesses: "business" } as const;
/**
 * "business" is left out, so browsing places does not lead to that list. Each key but "webcams" is
 * sent as a category, so a new one has to be a category the server knows.
 */
const TABS = ["all", "beach", "viewpoint", "waterfall", "webcams"];

/**
 * The name is shown above the list and also becomes the city a new place starts with.
 */
interface Chosen extends LatLon {
  name: string;
}

/**
 * `drawBusiness` is called at every render, with a null row too, so the sheet it draws can stay
 * mounted while it is closed.
 */
export interface BusinessSheetProps {
  /** Null while none is open. */
  row: CatalogItem | null;
  /**
   * Has to be called on closing: it sets the row back to null, and until then the sheet is drawn
   * with the old one.
   */
  onClose: () => void;
}

interface CatalogScreenProps {
  /**
   * Read for the first tab at mounting only; another mode given later changes the buttons but not
   * the tab.
   */
  mode?: keyof typeof FIRST_TAB;
  /** Shows a business over the list; without it a business opens as a place. */
  drawBusiness?: (props: BusinessSheetProps) => ReactNode;
}

/**
 * Either sign is enough: a row with the id "biz:7" is a business even when its category is "cafe".
 */
const isBusiness = ({ id, cat }: CatalogItem): boolean => cat === "business" || id.startsWith("biz:");

/** It fills its sheet. */
export function CatalogScreen({ mode = "places", drawBusiness }: CatalogScreenProps) {
  const c = usePalette();
  const { open } = useNav();
  const [tab, setTab] = useState<string>(FIRST_TAB[mode]);
  const [chosen, setChosen] = useState<Chosen | null>(null);
  const [isPicking, setPicking] = useState(false);
  // Each press of the add button puts a new object here, and `CreatePlaceSheet` tells one opening
  // from the next by that object's identity, not by its numbers.
  const [creating, setCreating] = useState<StartingPoint | null>(null);
  const [business, setBusiness] = useState<CatalogItem | null>(null);

  const openPlace = useCallback(
    (place: PlaceOpen) => {
      // The place is handed over before its screen opens, so that it is already there when the
      // screen looks for it.
      placeHandoff.set(place);
      open("place");
    },
    [open],
  );
  // `PlaceRows` wants a handler that stays the same one, hence the callback. It changes with
  // `drawBusiness`, so a caller should pass one function and not write a new one at each render,
  // or all the rows are drawn again.
  const openRow = useCallback(
    (row: CatalogItem) => {
      const at = spotOf(row);
      // A business opens in its sheet even if it lies nowhere. Other rows need a position, and
      // without one a press does nothing. A row with no category of its own takes that of the tab.
      if (drawBusiness && (mode === "businesses" || isBusiness(row))) setBusiness(row);
      else if (at) openPlace({ ...at, name: row.name ?? null, cat: row.cat || tab });
    },
    [drawBusiness, mode, tab, openPlace],
  );
  const openWebcam = useCallback(
    (webcam: WebcamRecord) => {
      const { poi_id, lat, lon, cat } = webcam;
      openPlace({ poiId: poi_id, lat, lon, name: nameOf(webcam), cat });
    },
    [openPlace],
  );
  // A pick without both coordinates is dropped, and the point chosen before stays. The name is
  // made of what is known: city and address give "city, address", one of them stands alone, and
  // with neither 43.2 and 27.9 become "43.200, 27.900".
  const choose = (address: string, city: string, lat?: number, lon?: number) => {
    if (lat === undefined || lon === undefined) return;
    const name = [city, address].filter(Boolean).join(", ") || `${lat.toFixed(3)}, ${lon.toFixed(3)}`;
    setChosen({ lat, lon, name });
  };
  // Without a chosen point the form starts where the user was last found. That may be null, and
  // the form then asks for a point itself.
  const create = () => setCreating({ at: chosen ?? here.read(), city: chosen?.name ?? "" });

  // `PlaceRows` makes its list once, when it mounts, so its key holds the tab and both
  // coordinates: a change in one of them mounts it anew with a list of its own. With no point
  // chosen the key is "beach undefined undefined", which is as good as any other.
  return (
    <>
      <View style={[styles.bar, { borderColor: c.line }]}>
        <View style={[SHEET_COLUMN, styles.head]}>
          <View style={styles.line}>
            <Around chosen={chosen} onPress={() => setPicking(true)} />
            {chosen && (
              <IconBtn
                icon="x"
                label={t("places_reset_location")}
                onPress={() => setChosen(null)}
                testID="catalog-reset"
              />
            )}
            {mode === "places" && (
              <Btn
                variant="primary"
                icon="plus"
                title={t("places_add_btn")}
                onPress={create}
                testID="catalog-add"
              />
            )}
            {mode === "businesses" && (
              <Btn
                variant="primary"
                icon="plus"
                title={t("btn_business")}
                onPress={() => open("businessbox")}
                testID="catalog-business"
              />
            )}
          </View>
          {mode === "places" && <Tabs tab={tab} onChange={setTab} />}
        </View>
      </View>
      {tab === "webcams" ? (
        <WebcamRows onPlace={openWebcam} />
      ) : (
        <PlaceRows
          key={`${tab} ${chosen?.lat} ${chosen?.lon}`}
          cat={tab}
          chosen={chosen}
          canWrite={mode === "businesses"}
          onPress={openRow}
        />
      )}
      <MapPickerModal open={isPicking} onClose={() => setPicking(false)} onSelect={choose} />
      <CreatePlaceSheet start={creating} onClose={() => setCreating(null)} onSuccess={publish} />
      {drawBusiness?.({ row: business, onClose: () => setBusiness(null) })}
    </>
  );
}

function Tabs({ tab, onChange }: { tab: string; onChange: (tab: string) => void }) {
  // Their names come from the server.
  useSource(categoryList);
  // The labels are looked up at each render, so the render that follows new category names shows
  // them.
  return (
    <Seg
      items={TABS.map((key) => ({ key, label: labelOf(key) }))}
      value={tab}
      onChange={onChange}
      testID="catalog-tab"
    />
  );
}

/** Around which point the list looks. */
function Around({ chosen, onPress }: { chosen: Chosen | null; onPress: () => void }) {
  const c = usePalette();
  // Decides the words only while no point is chosen: "near me" once the user's position is known,
  // otherwise an invitation to choose one.
  const isHere = useSource(here, (at) => at !== null);
  return (
    <Tap
      onPress={onPress}
      testID="catalog-around"
      style={[styles.around, { backgroundColor: c.card, borderColor: chosen ? c.accent : c.line }]}
    >
      <Icon name="map-pin" size={18} color={chosen ? c.accent : c.muted} />
      <Txt size={FS.sm} weight="700" numberOfLines={1} style={styles.name}>
        {chosen?.name ?? t(isHere ? "places_near_me" : "places_change_location")}
      </Txt>
      <Icon name="chevron-down" size={16} color={c.muted} />
    </Tap>
  );
}

const styles = StyleSheet.create({
  bar: { borderBottomWidth: StyleSheet.hairlineWidth },
  head: { gap: SP.s2, paddingHorizontal: SHEET_PADDING, paddingVertical: SP.s2 },
  line: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  around: {
    flex: 1,
    minHeight: TAP,
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s1,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: R.pill,
  },
  name: { flex: 1 },
});
