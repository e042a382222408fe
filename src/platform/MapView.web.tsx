import type { FeatureCollection } from "geojson";
import type { GeoJSONSource, Map as GlMap, LayerSpecification, StyleSpecification } from "maplibre-gl";
import * as gl from "maplibre-gl";
import { type ComponentRef, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from "react";
import { type ImageSourcePropType, StyleSheet, View } from "react-native";
import regular from "../../assets/fonts/Manrope_400Regular.ttf";
import bold from "../../assets/fonts/Manrope_700Bold.ttf";
import { BY_FOLLOWING, createFollowCamera } from "./browser/followCamera";
import { throughThePage } from "./browser/mapTiles";
import { controls } from "./browser/phone";
import { createGlide } from "./glide";
import type { CameraMove, DataLayer, MapData, MapMarker, MapViewProps, Region } from "./MapView.types";

const USER = "user";
const TOLD_WHILE_FOLLOWING_MS = 1000;
const LONG_PRESS_MS = 500;
const EMPTY: FeatureCollection = { type: "FeatureCollection", features: [] };

const uriOf = (file: unknown): string =>
  typeof file === "string" ? file : String((file as { uri?: string; default?: string }).uri ?? "");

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
): StyleSpecification {
  const sources = { ...ground.sources };
  const layers = [...ground.layers];
  for (const each of data) {
    sources[each.id] =
      "tiles" in each
        ? { type: "raster", tiles: [each.tiles], tileSize: each.tileSize }
        : { type: "geojson", data: each.data.read() };
    layers.push(...withSource(each.layers, each.id));
  }
  sources[USER] = { type: "geojson", data: EMPTY };
  layers.push(...withSource(userLayers, USER));
  return { ...ground, "font-faces": THAI, sources, layers };
}

function createDriver(container: HTMLElement, props: () => MapViewProps, style: StyleSpecification) {
  const { initialView, contentInset } = props();
  const map: GlMap = new gl.Map({
    container,
    style,
    center: [...initialView.center],
    zoom: initialView.zoom,
    bearing: initialView.bearing ?? 0,
    pitch: initialView.pitch ?? 0,
    maxPitch: 60,
    attributionControl: false,
    transformRequest: (url) => throughThePage(url),
    validateStyle: __DEV__,
  });
  // What the library's own style sheet would say.
  Object.assign(map.getCanvas().style, { position: "absolute", touchAction: "none" });
  map.setPadding({ top: contentInset.top ?? 0, bottom: contentInset.bottom ?? 0, left: 0, right: 0 });
  controls("map", { view: map });
  const camera = createFollowCamera(map);
  const glide = createGlide();
  let frame = 0;
  let toldMs = 0;
  let isTouched = false;
  let shownHeading = 0;

  const region = (byUser: boolean): Region => {
    const bounds = map.getBounds();
    return {
      bounds: [bounds.getWest(), bounds.getSouth(), bounds.getEast(), bounds.getNorth()],
      zoom: map.getZoom(),
      bearing: map.getBearing(),
      byUser,
    };
  };

  function drawUser(nowMs: number): boolean {
    const car = glide.at(nowMs);
    const source = map.getSource<GeoJSONSource>(USER);
    if (!car || !source) return false;
    const heading = props().user.headingDeg.read() ?? 0;
    const turn = ((((heading - shownHeading) % 360) + 540) % 360) - 180;
    shownHeading += Math.abs(turn) < 0.5 ? turn : turn * 0.12;
    void source.setData({
      type: "Feature",
      geometry: { type: "Point", coordinates: [car.lon, car.lat] },
      properties: { heading: shownHeading },
    });
    if (camera.isOn() && !isTouched) camera.frame(car, nowMs);
    return glide.isMoving(nowMs) || camera.isMoving(nowMs) || Math.abs(turn) >= 0.5;
  }

  function run(): void {
    frame ||= requestAnimationFrame(() => {
      frame = 0;
      const nowMs = performance.now();
      const goesOn = drawUser(nowMs);
      if (camera.isOn() && (nowMs - toldMs >= TOLD_WHILE_FOLLOWING_MS || !goesOn)) {
        toldMs = nowMs;
        props().onRegionChanged?.(region(false));
      }
      if (goesOn) run();
    });
  }

  function takeOver(): void {
    if (!camera.isOn()) return;
    camera.stop();
    props().onFollowEnded?.();
  }

  const isGesture = (event: object): boolean => "originalEvent" in event && event.originalEvent !== undefined;
  const isOwn = (event: object): boolean => "byFollowing" in event;
  for (const begun of ["dragstart", "zoomstart", "rotatestart", "pitchstart"] as const)
    map.on(begun, (event) => {
      if (isGesture(event)) takeOver();
    });
  let wasGesture = false;
  map.on("movestart", (event) => {
    if (isGesture(event)) wasGesture = true;
  });
  map.on("moveend", (event) => {
    if (isOwn(event) || isTouched) return;
    props().onRegionChanged?.(region(wasGesture));
    wasGesture = false;
  });
  // Each frame of following would end a gesture that has just begun.
  const touch = () => {
    isTouched = true;
  };
  const letGo = (event: TouchEvent | MouseEvent) => {
    if ("touches" in event && event.touches.length) return;
    isTouched = false;
    if (camera.isOn()) {
      camera.start(glide.at(performance.now()));
      run();
    }
  };
  container.addEventListener("mousedown", touch, true);
  container.addEventListener("touchstart", touch, true);
  window.addEventListener("mouseup", letGo);
  window.addEventListener("touchend", letGo);
  window.addEventListener("touchcancel", letGo);
  container.addEventListener("wheel", takeOver, { capture: true, passive: true });

  map.on("style.load", () => {
    run();
    props().onStyleLoaded?.();
  });
  map.once("load", () => performance.mark("map shown"));
  map.on("idle", () => props().onFullyRendered?.());
  map.on("error", ({ error }) => console.warn(error.message));
  map.setMissingStyleImageResolver(async (name) => {
    const picture = props().images[name];
    if (!picture) return;
    const { data } = await map.loadImage(uriOf(picture as ImageSourcePropType));
    if (!map.hasImage(name)) map.addImage(name, data);
  });

  let pressing: ReturnType<typeof setTimeout> | undefined;
  const tapOf = ({ point, lngLat }: gl.MapMouseEvent | gl.MapTouchEvent) => ({
    x: point.x,
    y: point.y,
    lat: lngLat.lat,
    lon: lngLat.lng,
  });
  let wasLong = false;
  const press = (event: gl.MapMouseEvent | gl.MapTouchEvent) => {
    wasLong = false;
    clearTimeout(pressing);
    if ("points" in event && event.points.length > 1) return;
    pressing = setTimeout(() => {
      wasLong = true;
      props().onLongPress?.(tapOf(event));
    }, LONG_PRESS_MS);
  };
  const noPress = () => clearTimeout(pressing);
  map.on("mousedown", press);
  map.on("touchstart", press);
  for (const ended of ["mouseup", "touchend", "touchcancel", "dragstart", "zoomstart"] as const)
    map.on(ended, noPress);
  map.on("click", (event) => {
    if (!wasLong) props().onPress?.(tapOf(event));
  });

  return {
    map,
    camera,
    hear(): void {
      const fix = props().user.position.read();
      if (!fix) return;
      glide.hear(fix, performance.now());
      run();
    },
    run,
    follow(isOn: boolean): void {
      if (isOn === camera.isOn()) return;
      if (isOn) camera.start(glide.at(performance.now()));
      else {
        camera.stop();
        props().onFollowEnded?.();
      }
      run();
    },
    inset(top: number, bottom: number): void {
      const padding = { ...map.getPadding(), top, bottom };
      if (camera.isOn()) {
        camera.inset(top, bottom);
        run();
        return;
      }
      // Whoever looks around sees the map stay where it is.
      const { clientWidth, clientHeight } = container;
      const center = map.unproject([clientWidth / 2, (clientHeight + top - bottom) / 2]);
      map.jumpTo({ center, padding }, BY_FOLLOWING);
    },
    async setCamera({ center, durationMs, ...rest }: CameraMove): Promise<void> {
      if (camera.isOn()) {
        camera.send({ ...rest, durationMs });
        run();
        return;
      }
      const to = { ...rest, ...(center && { center: [...center] as [number, number] }) };
      if (durationMs === 0) {
        map.jumpTo(to);
        return;
      }
      const arrived = map.once("moveend");
      map.easeTo({ ...to, duration: durationMs, essential: true });
      await arrived;
    },
    end(): void {
      cancelAnimationFrame(frame);
      clearTimeout(pressing);
      window.removeEventListener("mouseup", letGo);
      window.removeEventListener("touchend", letGo);
      window.removeEventListener("touchcancel", letGo);
      map.remove();
    },
  };
}

type Driver = ReturnType<typeof createDriver>;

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
  const [driver, setDriver] = useState<Driver | null>(null);
  const made = useRef<Driver | null>(null);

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
    const style = wholeStyle(ground, data, user.layers);
    if (made.current) {
      made.current.map.setStyle(style);
      return;
    }
    gl.setWorkerUrl("/maplibre-gl-worker.mjs");
    made.current = createDriver(container.current as unknown as HTMLElement, () => latest.current, style);
    setDriver(made.current);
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
  useEffect(() => driver?.follow(follow), [driver, follow]);
  const { top = 0, bottom = 0 } = contentInset;
  useEffect(() => driver?.inset(top, bottom), [driver, top, bottom]);
  useEffect(() => {
    if (!driver) return;
    const ends = data.map((each) =>
      "tiles" in each
        ? () => {}
        : each.data.onChange(() => {
            void driver.map.getSource<GeoJSONSource>(each.id)?.setData(each.data.read());
          }),
    );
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
