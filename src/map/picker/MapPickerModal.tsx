// A map of its own on which other screens let the user choose a place: it is moved under a fixed cross-hair.
import { useEffect, useRef, useState } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { onChange as onNetwork } from "../../core/asking/netState";
import { ANY_AGE_MS, findHere } from "../../core/here/here";
import { caught } from "../../core/navlog/record";
import { createState } from "../../core/state/state";
import { t } from "../../i18n/engine";
import { MapView } from "../../platform/MapView";
import type { LonLat, MapHandle, StyleDocument } from "../../platform/MapView.types";
import { Btn, Sheet, SheetFooter, useIsSheetOpen } from "../../ui/kit";
import { type Palette, PaletteContext, usePalette } from "../../ui/theme";
import { addressAt } from "../addressAt";
import { Cross } from "../controls/Cross";
import { onChange as onStyleChange, resolve } from "../style/mapStyles";

interface PickerProps {
  onClose: () => void;
  /** Texts may be empty; without coordinates there was no map to choose on. */
  onSelect: (address: string, city: string, lat?: number, lon?: number) => void;
}

interface MapPickerModalProps extends PickerProps {
  open: boolean;
  c?: Palette;
}

/**
 * The key turns from "false" to "true" and back, so React mounts a new Picker at each change and
 * its hooks look up the ground and the start again.
 */
export function MapPickerModal({ open, c: own, onClose, onSelect }: MapPickerModalProps) {
  const c = usePalette(own);
  return (
    <Sheet open={open} c={c} title={t("pick_place_title")} onClose={onClose} fills>
      {/* Each opening starts afresh, and a closed one holds no map. */}
      <Picker key={String(open)} onClose={onClose} onSelect={onSelect} />
    </Sheet>
  );
}

/**
 * Longitude first, as in every LonLat here. The map opens on this place when findHere gives no
 * position.
 */
const START: LonLat = [98.3, 7.9];
const ZOOM = 15;
/**
 * Made once, outside the component: literals in the JSX would hand MapView new objects at each
 * render, for instance whenever isBusy changes.
 */
const NOTHING = {
  user: { position: createState(null), headingDeg: createState(null), layers: [] },
  inset: {},
  images: {},
  data: [],
};

/**
 * Null until the first style has come. The style is resolved again when the styles change and when
 * the network is back, so a picker that was opened without a connection can still get its ground.
 */
function useGround(): StyleDocument | null {
  const [ground, setGround] = useState<StyleDocument | null>(null);
  useEffect(() => {
    let isWanted = true;
    const load = async () => {
      const { style } = await resolve("street", "day", { withNames: true });
      if (isWanted) setGround(style);
    };
    void load();
    const ends = [
      onStyleChange(() => void load()),
      onNetwork((net) => {
        if (net === "online") void load();
      }),
    ];
    // Both subscriptions end with the picker, and a style that is still on its way is dropped
    // instead of set.
    return () => {
      isWanted = false;
      for (const end of ends) end();
    };
  }, []);
  return ground;
}

/**
 * Stays null until findHere has answered, even if the answer turns out to be START: the centre
 * goes to MapView as part of its initialView, so the map waits for it.
 */
function useStart(): LonLat | null {
  const [start, setStart] = useState<LonLat | null>(null);
  useEffect(() => {
    void findHere("MapPickerModal.lastKnown", ANY_AGE_MS).then((known) =>
      setStart(known ? [known.lon, known.lat] : START),
    );
  }, []);
  return start;
}

function Picker({ onClose, onSelect }: PickerProps) {
  const c = usePalette();
  const ground = useGround();
  const center = useStart();
  const map = useRef<MapHandle>(null);
  const [isBusy, setBusy] = useState(false);
  const isOpen = useIsSheetOpen();
  // A ref, not isOpen itself: confirm keeps the values of the render in which it was pressed, yet
  // after its awaits it has to see whether the sheet has closed since.
  const isWanted = useRef(false);
  useEffect(() => {
    isWanted.current = isOpen;
    return () => {
      isWanted.current = false;
    };
  }, [isOpen]);

  const choose: PickerProps["onSelect"] = (...place) => {
    // Who went back while the phone looked for the address has chosen nothing.
    if (!isWanted.current) return;
    onSelect(...place);
    onClose();
  };
  const confirm = async () => {
    if (!map.current) return;
    setBusy(true);
    try {
      // The centre of the view is the place under the cross-hair. It comes longitude first,
      // whereas onSelect takes the latitude first.
      const [lon, lat] = (await map.current.getView()).center;
      const { address, city } = await addressAt({ lat, lon }, "MapPickerModal.geocode");
      choose(address, city, lat, lon);
    } catch (error) {
      // If getView or addressAt throws, the error is recorded and the caller gets two empty texts,
      // with lat and lon undefined.
      caught("MapPickerModal.center")(error);
      choose("", "");
    }
    // Reached after a failure as well, because the catch above takes the error in; the button is
    // disabled until then.
    setBusy(false);
  };
  // Until both are there a spinner stands in for the map, and the button cannot be pressed.
  const isReady = ground !== null && center !== null;
  return (
    <PaletteContext value={c}>
      <View style={styles.map} testID="picker-map">
        {isReady ? (
          <MapView
            ref={map}
            isInFront
            mapStyle={ground}
            background={c.bg}
            initialView={{ center, zoom: ZOOM }}
            user={NOTHING.user}
            follow={false}
            contentInset={NOTHING.inset}
            label={t("pick_place_title")}
            images={NOTHING.images}
            data={NOTHING.data}
          />
        ) : (
          <ActivityIndicator color={c.accent} aria-label={t("loading")} />
        )}
        <Cross />
      </View>
      <SheetFooter>
        <Btn
          variant="primary"
          lg
          block
          title={t(isBusy ? "pick_place_busy" : "pick_place_confirm")}
          disabled={isBusy || !isReady}
          onPress={() => void confirm()}
          testID="picker-confirm"
        />
      </SheetFooter>
    </PaletteContext>
  );
}

const styles = StyleSheet.create({
  map: { flex: 1, justifyContent: "center", overflow: "hidden" },
});
