// The map screen under a simulated drive: ?page=map&drive=coast. `trip=1` lets it think that a trip runs.
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
// biome-ignore lint/correctness/noPrivateImports: this page stands in for the guide.
import { emit } from "../../guide/guideState";
import { follow, recenterHere } from "../../map/camera/following";
import { MapScreen } from "../../map/MapScreen";
import { MapPickerModal } from "../../map/picker/MapPickerModal";
import * as mapStyles from "../../map/style/mapStyles";
import { userPosition } from "../../map/userPosition";
import { NavProvider } from "../../navigation/NavContext";
import { startOption } from "../../platform/startOption";
import { Card, IconBtn, Txt } from "../../ui/kit";
import { SP } from "../../ui/theme";
import type { DevPageProps } from "./DevPages";

export function MapPage({ c, isDark, onClose }: DevPageProps) {
  // Starts with the theme of the page and then follows what MapScreen reports through onDarkMap.
  // The palette button only asks for the opposite scheme and does not change this state itself.
  const [isMapDark, setMapDark] = useState(isDark);
  // The "Here" button is on show only while the map does not follow the position, as it would have
  // nothing to do otherwise.
  const follows = useSource(follow);
  const [isPicking, setPicking] = useState(false);
  // One line made of address, city and coordinates with four decimals. Missing parts are left out,
  // but a coordinate of 0 stays, because "0.0000" is a text that is not empty. An empty line hides
  // the card.
  const [picked, setPicked] = useState("");
  // The guide tells speed and direction once it runs.
  useEffect(
    () =>
      userPosition.onChange((position) => {
        // Without a position nothing is emitted, so the last speed and heading stay in force.
        if (!position) return;
        // Metres per second become whole kilometres per hour: 13.9 * 3.6 = 50.04 gives 50. A
        // position without a speed counts as standing still.
        emit({ speedKmh: Math.round((position.speedMs ?? 0) * 3.6), heading: position.headingDeg });
      }),
    [],
  );
  return (
    <View style={styles.page}>
      <NavProvider>
        <MapScreen running={startOption("trip") === "1"} c={c} dark={isDark} onDarkMap={setMapDark} />
      </NavProvider>
      <Card c={c} style={styles.buttons}>
        <IconBtn icon="arrow-left" label="All pages" onPress={onClose} c={c} />
        <IconBtn
          icon="palette"
          label="Day or night"
          onPress={() => void mapStyles.setScheme(isMapDark ? "day" : "night")}
          c={c}
        />
        <IconBtn
          icon="map-pin"
          label="Choose a place"
          onPress={() => setPicking(true)}
          c={c}
          testID="pick-place"
        />
        {!follows && <IconBtn icon="crosshair" label="Here" onPress={recenterHere} c={c} />}
      </Card>
      {picked !== "" && (
        <Card c={c} style={styles.picked}>
          <Txt c={c} testID="picked-place">
            {picked}
          </Txt>
        </Card>
      )}
      <MapPickerModal
        open={isPicking}
        c={c}
        onClose={() => setPicking(false)}
        onSelect={(address, city, lat, lon) =>
          setPicked([address, city, lat?.toFixed(4), lon?.toFixed(4)].filter(Boolean).join(" · "))
        }
      />
    </View>
  );
}

/**
 * Both cards float over the map, which fills the page. The 80 on the right of the picked place
 * keeps its text clear of the column of buttons in that corner.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  picked: { position: "absolute", top: SP.s3, left: SP.s3, right: 80 },
  buttons: { position: "absolute", top: SP.s3, right: SP.s3, padding: 0, gap: 0 },
});
