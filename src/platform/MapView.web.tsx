/*
 * Puts a map driver into a container element and keeps it in step with the props. The first effect
 * makes the driver or hands it a new look; as the driver is also state, the later effects and the
 * handle are set up again for each new one. The driver gets the newest props through `latest`, so
 * a changed callback needs no new driver. Markers are views laid over the map, which move
 * themselves with it.
 */
import type { Map as GlMap } from "maplibre-gl";
import { type ComponentRef, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { createMapDriver, type MapDriver } from "./browser/mapDriver";
import type { MapMarker, MapViewProps } from "./MapView.types";

export function MapView(props: MapViewProps) {
  const { ref, mapStyle: ground, background, data, user, follow, contentInset, markers = [], label } = props;
  const latest = useRef(props);
  latest.current = props;
  const container = useRef<ComponentRef<typeof View>>(null);
  const [driver, setDriver] = useState<MapDriver | null>(null);
  // The effect below reads the driver from here: with the state as a dependency it would run once
  // more after each `setDriver`.
  const made = useRef<MapDriver | null>(null);

  useEffect(() => {
    const look = { ground, data, userLayers: user.layers };
    // A broken driver is ended and replaced further down; a working one takes the new look and
    // keeps its map.
    if (made.current?.isBroken()) made.current.end();
    else if (made.current) {
      made.current.change(look);
      return;
    }
    const driver = createMapDriver(container.current as unknown as HTMLElement, () => latest.current, look);
    made.current = driver;
    setDriver(driver);
  }, [ground, data, user.layers]);

  // Stands apart with no dependencies, because a cleanup in the effect above would end the map at
  // each change of look. Emptying the ref lets a repeated mount make a new driver.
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
  const { isCovered } = props;
  useEffect(() => (isCovered ? undefined : driver?.show()), [driver, isCovered]);
  const { top = 0, bottom = 0 } = contentInset;
  useEffect(() => driver?.inset(top, bottom), [driver, top, bottom]);
  // Effects run in the order they stand, so the driver has been given the new `data` before its
  // sources are fed. Each is read once at once, as `onChange` tells of later changes.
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
    // Being async, it turns the missing driver into a rejection instead of throwing at the caller.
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
        // MapLibre answers a query that names an unknown layer with an error and no features, so
        // one absent id would empty the whole result.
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
    <View style={[styles.map, { backgroundColor: background }]} aria-label={label}>
      <View ref={container} style={styles.map} />
      {driver && markers.map((marker) => <Marker key={marker.id} map={driver.map} {...marker} />)}
    </View>
  );
}

function Marker({ map, at, view }: MapMarker & { map: GlMap }) {
  const ref = useRef<ComponentRef<typeof View>>(null);
  const [lon, lat] = at;
  // Runs before the browser paints, so a new marker is not seen in the corner first. Longitude and
  // latitude are separate dependencies: a new `at` array with the same numbers changes nothing.
  useLayoutEffect(() => {
    const { style } = ref.current as unknown as HTMLElement;
    const place = () => {
      const { x, y } = map.project([lon, lat]);
      // The second shift counts in the view's own size: one of 40 by 50 pixels for the point (200,
      // 300) has its top left at (180, 250), its foot's middle on the point.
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
