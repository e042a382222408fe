// The bare map view with a car on it: ?page=map&drive=coast. What lies above it is the map screen's.
import type { FeatureCollection } from "geojson";
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { API_BASE } from "../../core/config";
import { createState } from "../../core/state";
import { t } from "../../i18n/engine";
import { useInsets } from "../../platform/insets";
import { location } from "../../platform/location";
import { MapView } from "../../platform/MapView";
import type { DataLayer, MapData, MapHandle, Region, UserPosition } from "../../platform/MapView.types";
import { startOption } from "../../platform/startOption";
import { Card, IconBtn, Txt } from "../../ui/kit";
import { SP } from "../../ui/theme";
import type { DevPageProps } from "./DevPages";

const START = { center: [101.93, 12.6], zoom: 15 } as const;
const position = createState<UserPosition | null>(null);
const headingDeg = createState<number | null>(null);
const track = createState<FeatureCollection>({ type: "FeatureCollection", features: [] });

const CAR: DataLayer[] = [
  {
    id: "car-ring",
    type: "circle",
    paint: { "circle-radius": 15, "circle-color": "#fff", "circle-pitch-alignment": "map" },
  },
  {
    id: "car-core",
    type: "circle",
    paint: { "circle-radius": 11, "circle-color": "#d98200", "circle-pitch-alignment": "map" },
  },
];
const DATA: MapData[] = [
  {
    id: "track",
    data: track,
    layers: [{ id: "track-dot", type: "circle", paint: { "circle-radius": 4, "circle-color": "#d64535" } }],
  },
];
const USER = { position, headingDeg, layers: CAR };

function hear(next: UserPosition): void {
  position.set(next);
  headingDeg.set(next.headingDeg);
  const place = { type: "Point" as const, coordinates: [next.lon, next.lat] };
  const features = [...track.read().features, { type: "Feature" as const, geometry: place, properties: {} }];
  track.set({ type: "FeatureCollection", features: features.slice(-200) });
}

export function MapPage({ c, isDark, onTurn, onClose }: DevPageProps) {
  const { top } = useInsets();
  const map = useRef<MapHandle>(null);
  const [follows, setFollows] = useState(true);
  const [region, setRegion] = useState<Region | null>(null);
  useEffect(() => {
    let end = () => {};
    void location.foreground
      .request()
      .then(() => location.watch({ accuracy: "high", intervalMs: 1000 }, hear))
      .then((ends) => {
        end = ends;
      });
    return () => end();
  }, []);
  const base = startOption("styles") ?? API_BASE;
  return (
    <View style={styles.page}>
      <MapView
        ref={map}
        mapStyle={`${base}/ostyle/${isDark ? "dark" : "liberty"}.json`}
        initialView={START}
        user={USER}
        follow={follows}
        contentInset={{ top: 300 }}
        label={t("map_hint_native")}
        images={{}}
        data={DATA}
        onFollowEnded={() => setFollows(false)}
        onRegionChanged={setRegion}
      />
      <View style={[styles.top, { top: top + SP.s3 }]}>
        <Card c={c} style={styles.buttons}>
          <IconBtn icon="arrow-left" label="All pages" onPress={onClose} c={c} />
          <IconBtn icon="palette" label={t("map_daynight")} onPress={onTurn} c={c} />
          <IconBtn icon="nav" label="Follow" onPress={() => setFollows(!follows)} c={c} />
          <Txt c={c} testID="region">
            {region &&
              `z ${region.zoom.toFixed(2)} ${region.bearing.toFixed(0)}° ${region.byUser ? "user" : ""}`}
          </Txt>
        </Card>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  top: { position: "absolute", left: SP.s3, right: SP.s3 },
  buttons: { flexDirection: "row", alignItems: "center", padding: 0, gap: SP.s2 },
});
