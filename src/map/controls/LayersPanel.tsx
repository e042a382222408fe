// The map's own switches, in the map's own colours.
import { StyleSheet, View } from "react-native";
import { mark } from "../../core/featureMarks";
import { switches } from "../../core/kept/switches";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Icon } from "../../ui/icons/Icon";
import { Chip, ChipRow, IconBtn, Tap, Txt } from "../../ui/kit";
import { type Palette, PaletteContext, SP, TAP, withAlpha } from "../../ui/theme";
import { addToiletHere } from "../points/addedToilets";
import { setToiletsLayer, toiletsLayer } from "../points/wanted";
import { mapChoices } from "../style/mapChoices";
import { isPaid, labelOf, ORDER, SCHEMES, schemeLabel, setCurrent, setScheme } from "../style/mapStyles";
import { fold } from "../unfolded";
import { FloatingCard } from "./FloatingCard";
import { PanelScroll } from "./PanelScroll";
import { BESIDE_BUTTONS } from "./RoundButton";

/**
 * Both pitch chips end here with the value they stand for, so pressing the chosen one again writes
 * the same value instead of flipping it. The write is not waited for.
 */
function lean(is3d: boolean): void {
  mark("nav_pitch");
  void switches.pitch3d.write(is3d);
}

/** What comes of it is seen on the map. */
function addToilet(): void {
  // Folding comes first, so that the panel no longer covers the map while the toilet is being
  // added.
  fold();
  void addToiletHere();
}

/**
 * Takes the wanted state, not a flip: the chip passes the opposite of what it shows.
 */
function switchToilets(on: boolean): void {
  mark("map_toilets");
  void setToiletsLayer(on);
}

interface LayersPanelProps {
  bottom: number;
  maxHeight: number;
  c: Palette;
}

/**
 * The palette comes in as `c` because a provider only reaches what is rendered below it. This
 * component stands above its own `PaletteContext`, so it uses the prop directly, while the card,
 * chips and scroller inside get the map's colours through the context.
 */
export function LayersPanel({ bottom, maxHeight, c }: LayersPanelProps) {
  const { open } = useNav();
  const hasToilets = useSource(toiletsLayer);
  const { style, scheme, is3d } = useSource(mapChoices);
  // The panel is folded before the settings open, otherwise it would still lie unfolded over the
  // map on the way back.
  const openAll = () => {
    fold();
    open("mapcfg");
  };
  // `FloatingCard` puts the passed style last, so the sides, the padding and the slightly
  // see-through background given here win over the card's own. Paid styles get another chip colour
  // but are pressed like the rest; `setCurrent` receives their key all the same.
  return (
    <PaletteContext value={c}>
      <FloatingCard
        bottom={bottom}
        style={[styles.panel, { maxHeight, backgroundColor: withAlpha(c.card, 0.95) }]}
        testID="layers-panel"
      >
        <PanelScroll contentContainerStyle={styles.content}>
          <View style={[styles.row, styles.first]}>
            <Chip
              on={hasToilets}
              label={`🚻 ${t("map_toilets")}`}
              onPress={() => switchToilets(!hasToilets)}
              testID="layer-toilets"
            />
            {hasToilets && <Chip label={`+ ${t("toilet_add")}`} onPress={addToilet} testID="toilet-add" />}
          </View>
          <View style={styles.row}>
            <Chip on={!is3d} label={t("map_pitch_2d")} onPress={() => lean(false)} testID="pitch-2d" />
            <Chip on={is3d} label={t("map_pitch_3d")} onPress={() => lean(true)} testID="pitch-3d" />
          </View>
          <View style={styles.row}>
            {SCHEMES.map((key) => (
              <Chip
                key={key}
                on={key === scheme}
                label={schemeLabel(key)}
                onPress={() => void setScheme(key)}
                testID={`scheme-${key}`}
              />
            ))}
          </View>
          <ChipRow>
            {ORDER.map((key) => (
              <Chip
                key={key}
                on={key === style}
                {...(isPaid(key) && { color: c.accentPaid })}
                label={labelOf(key)}
                onPress={() => void setCurrent(key)}
                testID={`style-${key}`}
              />
            ))}
          </ChipRow>
          <Tap onPress={openAll} style={styles.all} testID="map-settings">
            <Txt weight="700" color={c.accent} style={styles.allText}>
              {t("drw_map_all")}
            </Txt>
            <Icon name="chevron-right" color={c.accent} size={20} />
          </Tap>
        </PanelScroll>
        <IconBtn
          icon="x"
          label={t("trip_sum_close")}
          onPress={fold}
          testID="layers-close"
          style={styles.close}
        />
      </FloatingCard>
    </PaletteContext>
  );
}

/**
 * The card's padding is moved to the scrolled content, so that rows run up to the card's edge and
 * are clipped there. The closing button is placed absolutely outside the scroller and therefore
 * stays put while the rows move. Ending at `BESIDE_BUTTONS` leaves the column of round buttons
 * uncovered.
 */
const styles = StyleSheet.create({
  panel: { left: SP.s2, right: BESIDE_BUTTONS, padding: 0, overflow: "hidden" },
  content: { gap: SP.s3, padding: SP.s4, paddingBottom: SP.s2 },
  row: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  // Beside the cross.
  first: { marginRight: 36 },
  all: { minHeight: TAP, flexDirection: "row", alignItems: "center" },
  allText: { flexShrink: 1 },
  close: { position: "absolute", top: SP.s1, right: SP.s1 },
});
