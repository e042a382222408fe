import type { GeoJSON } from "geojson";
import type { Map as GlMap, LayerSpecification, StyleSpecification } from "maplibre-gl";
import { type ComponentRef, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import regular from "../../assets/fonts/Manrope_400Regular.ttf";
import bold from "../../assets/fonts/Manrope_700Bold.ttf";
import { createMapDriver, type MapDriver, NOTHING, USER, uriOf } from "./browser/mapDriver";
import { movable } from "./browser/movingCar";
import type { DataLayer, MapData, MapMarker, MapViewProps } from "./MapView.types";

/** The map draws Thai itself, letter by letter with its marks: its font service cannot. */
const THAI: StyleSpecification["font-faces"] = {
  "Noto Sans Regular": [{ url: uriOf(regular), "unicode-range": ["U+0E00-0E7F"] }],
  "Noto Sans Bold": [{ url: uriOf(bold), "unicode-range": ["U+0E00-0E7F"] }],
};

const withSource = (layers: readonly DataLayer[], source: string): LayerSpecification[] =>
  layers.map((layer) => ({ ...layer, source }) as LayerSpecification);

/** The style with all that lies on it: the map takes over only what differs from what it shows. */
function wholeStyle(
  ground: StyleSpecification,
  data: readonly MapData[],
  userLayers: readonly DataLayer[],
  dataIn: (source: string) => GeoJSON,
): StyleSpecification {
  const sources = { ...ground.sources };
  const layers = [...ground.layers];
  for (const each of data) {
    sources[each.id] =
      "tiles" in each
        ? { type: "raster", tiles: [each.tiles], tileSize: each.tileSize }
        : { type: "geojson", data: dataIn(each.id) };
    layers.push(...withSource(each.layers, each.id));
  }
  sources[USER] = { type: "geojson", data: dataIn(USER) };
  layers.push(...withSource(userLayers, USER).map(movable));
  return { ...ground, "font-faces": THAI, sources, layers };
}

async function documentOf(style: MapViewProps["mapStyle"]): Promise<StyleSpecification> {
  if (typeof style === "object") return style;
  const reply = await fetch(style);
  if (!reply.ok) throw new Error(`${reply.status} for ${style}`);
  return reply.json();
}

export function MapView(props: MapViewProps) {
  const { ref, mapStyle, data, user, follow, contentInset, markers = [], label } = props;
  const latest = useRef(props);
  latest.current = props;
  const container = useRef<ComponentRef<typeof View>>(null);
  const [driver, setDriver] = useState<MapDriver | null>(null);
  const made = useRef<MapDriver | null>(null);

  const [ground, setGround] = useState(typeof mapStyle === "object" ? mapStyle : null);
  useEffect(() => {
    let isWanted = true;
    documentOf(mapStyle).then(
      (next) => isWanted && setGround(next),
      (error: Error) => console.warn(error.message),
    );
    return () => {
      isWanted = false;
    };
  }, [mapStyle]);

  useEffect(() => {
    if (!ground) return;
    const { current } = made;
    const style = wholeStyle(ground, data, user.layers, (source) => current?.dataIn(source) ?? NOTHING);
    if (current) {
      current.restyle(style);
      return;
    }
    const driver = createMapDriver(container.current as unknown as HTMLElement, () => latest.current, style);
    driver.map.once("load", () => performance.mark("map shown"));
    made.current = driver;
    setDriver(driver);
  }, [ground, data, user.layers]);

  useEffect(
    () => () => {
      made.current?.end();
      made.current = null;
    },
    [],
  );

  useEffect(() => {
    driver?.hear();
    return driver ? user.position.onChange(driver.hear) : undefined;
  }, [driver, user.position]);
  useEffect(() => (driver ? user.headingDeg.onChange(driver.run) : undefined), [driver, user.headingDeg]);
  useEffect(() => (follow ? driver?.follow() : driver?.stopFollowing()), [driver, follow]);
  const { top = 0, bottom = 0 } = contentInset;
  useEffect(() => driver?.inset(top, bottom), [driver, top, bottom]);
  useEffect(() => {
    if (!driver) return;
    const ends = data.flatMap((each) => {
      if ("tiles" in each) return [];
      const feed = () => driver.feed(each.id, each.data.read());
      feed();
      return each.data.onChange(feed);
    });
    return () => {
      for (const end of ends) end();
    };
  }, [driver, data]);

  useImperativeHandle(ref, () => {
    const map = async (): Promise<GlMap> => {
      if (!driver) throw new Error("The map is not there yet");
      return driver.map;
    };
    return {
      setCamera: async (move) => {
        await map();
        await driver?.setCamera(move);
      },
      getView: async () => {
        const its = await map();
        const { lng, lat } = its.getCenter();
        return { center: [lng, lat], zoom: its.getZoom(), bearing: its.getBearing(), pitch: its.getPitch() };
      },
      getBounds: async () => {
        const bounds = (await map()).getBounds();
        return [bounds.getWest(), bounds.getSouth(), bounds.getEast(), bounds.getNorth()];
      },
      project: async (at) => {
        const { x, y } = (await map()).project([...at]);
        return { x, y };
      },
      unproject: async ({ x, y }) => {
        const { lng, lat } = (await map()).unproject([x, y]);
        return [lng, lat];
      },
      queryFeatures: async ([x1, y1, x2, y2], layerIds) => {
        const its = await map();
        const layers = layerIds.filter((id) => its.getLayer(id));
        return its
          .queryRenderedFeatures(
            [
              [x1, y1],
              [x2, y2],
            ],
            { layers },
          )
          .map(({ properties }) => properties);
      },
    };
  }, [driver]);

  return (
    <View style={styles.map} aria-label={label}>
      <View ref={container} style={styles.map} />
      {driver && markers.map((marker) => <Marker key={marker.id} map={driver.map} {...marker} />)}
    </View>
  );
}

function Marker({ map, at, view }: MapMarker & { map: GlMap }) {
  const ref = useRef<ComponentRef<typeof View>>(null);
  const [lon, lat] = at;
  useLayoutEffect(() => {
    const { style } = ref.current as unknown as HTMLElement;
    const place = () => {
      const { x, y } = map.project([lon, lat]);
      style.transform = `translate(${x.toFixed(1)}px, ${y.toFixed(1)}px) translate(-50%, -100%)`;
    };
    place();
    map.on("move", place);
    return () => {
      map.off("move", place);
    };
  }, [map, lon, lat]);
  return (
    <View ref={ref} style={styles.marker}>
      {view}
    </View>
  );
}

const styles = StyleSheet.create({
  map: { flex: 1, overflow: "hidden" },
  marker: { position: "absolute", left: 0, top: 0 },
});
