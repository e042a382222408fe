// The map screen under a simulated drive: ?page=map&drive=coast. `trip=1` lets it think that a trip runs.
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/useSource";
// biome-ignore lint/correctness/noPrivateImports: this page stands in for the guide.
import { emit } from "../../drive/guide/guideState";
import * as camera from "../../map/camera/mapCamera";
import { MapScreen } from "../../map/MapScreen";
import * as mapStyles from "../../map/style/mapStyles";
import { userPosition } from "../../map/userPosition";
import { startOption } from "../../platform/startOption";
import { Card, IconBtn } from "../../ui/kit";
import { SP } from "../../ui/theme";
import type { DevPageProps } from "./DevPages";

export function MapPage({ c, isDark, onClose }: DevPageProps) {
  const [isMapDark, setMapDark] = useState(isDark);
  const follows = useSource(camera.follow);
  // The guide tells speed and direction once it runs.
  useEffect(
    () =>
      userPosition.onChange((position) => {
        if (!position) return;
        emit({ speedKmh: Math.round((position.speedMs ?? 0) * 3.6), heading: position.headingDeg });
      }),
    [],
  );
  return (
    <View style={styles.page}>
      <MapScreen running={startOption("trip") === "1"} c={c} dark={isDark} onDarkMap={setMapDark} />
      <Card c={c} style={styles.buttons}>
        <IconBtn icon="arrow-left" label="All pages" onPress={onClose} c={c} />
        <IconBtn
          icon="palette"
          label="Day or night"
          onPress={() => void mapStyles.setScheme(isMapDark ? "day" : "night")}
          c={c}
        />
        {!follows && <IconBtn icon="crosshair" label="Here" onPress={camera.recenterHere} c={c} />}
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  buttons: { position: "absolute", top: SP.s3, right: SP.s3, padding: 0, gap: 0 },
});
