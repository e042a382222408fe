import {
  Camera,
  type CameraRef,
  GeoJSONSource,
  Images,
  Layer,
  type LayerProps,
  type MapProps,
  type MapRef,
  Marker,
  Map as NativeMap,
  RasterSource,
  type ViewStateChangeEvent,
} from "@maplibre/maplibre-react-native";
import { memo, useCallback, useEffect, useImperativeHandle, useMemo, useRef, useState } from "react";
import { Image, StyleSheet, View } from "react-native";
import { createGlide, type Glide } from "./glide";
import { onChangeInFront, useInFront } from "./inFront";
import type { CameraMove, DataLayer, MapData, MapPicture, MapTap, MapViewProps } from "./MapView.types";

/** So long the camera goes straight on at a time while it follows; each new position begins anew. */
const LEG_MS = 1000;
/** What comes at once elsewhere comes softly while the map follows. */
const SOFT_MS = 450;
const DRAW_USER_MS = 30;
/** So long nothing is seen of a map that is not complete yet. */
const VEIL_MS = 2000;

type Press = Parameters<NonNullable<MapProps["onLongPress"]>>[0];

const tapOf = ({ nativeEvent: { point, lngLat } }: Press): MapTap => ({
  x: point[0],
  y: point[1],
  lon: lngLat[0],
  lat: lngLat[1],
});

/** The library counts the camera's own moves as the user's, too, and those alone as animated. */
const isByUser = ({ userInteraction, animated }: ViewStateChangeEvent): boolean =>
  userInteraction && !animated;

/**
 * The files themselves say nothing of their scale. The library would take it for 1, and enlarge each picture in memory
 * for a dense screen, to nine times its size and more.
 */
const pictureOf = ([name, { source, scale }]: [string, MapPicture]) =>
  [name, { source: { uri: Image.resolveAssetSource(source)?.uri, scale } }] as const;

const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

/** A source draws its layers anew with each change of its data, though nothing has changed for them. */
const StillLayer = memo(Layer);

/**
 * Layers stand in their source: after a change of style the library brings back only what stands so. It
 * does that in no order, so each layer says itself what it lies beneath.
 */
const useLayers = (layers: readonly DataLayer[], beforeId?: string) =>
  useMemo(
    () =>
      layers.map((layer) => (
        <StillLayer key={layer.id} {...(layer as LayerProps)} {...(beforeId && { beforeId })} />
      )),
    [layers, beforeId],
  );

interface DataProps<Kind> {
  of: Kind;
  beforeId: string | undefined;
}

const Data = memo(function Data({ of, beforeId }: DataProps<MapData>) {
  return "tiles" in of ? <Tiles of={of} beforeId={beforeId} /> : <Features of={of} beforeId={beforeId} />;
});

function Features({ of: { id, data, layers }, beforeId }: DataProps<Extract<MapData, { data: unknown }>>) {
  const features = useInFront(data.onChange, data.read);
  // The library would make the text anew at every draw.
  const text = useMemo(() => JSON.stringify(features), [features]);
  return (
    <GeoJSONSource id={id} data={text}>
      {useLayers(layers, beforeId)}
    </GeoJSONSource>
  );
}

function Tiles({ of, beforeId }: DataProps<Extract<MapData, { tiles: string }>>) {
  const layers = useLayers(of.layers, beforeId);
  return (
    <RasterSource key={of.tiles} id={of.id} tiles={[of.tiles]} tileSize={of.tileSize}>
      {layers}
    </RasterSource>
  );
}

/** The car, drawn again and again while it glides. */
function User({ glide, user }: { glide: Glide; user: MapViewProps["user"] }) {
  const [text, setText] = useState<string | null>(null);
  const { position, headingDeg } = user;
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const draw = () => {
      const nowMs = performance.now();
      const place = glide.at(nowMs);
      if (!place) return;
      const geometry = { type: "Point", coordinates: [place.lon, place.lat] };
      setText(JSON.stringify({ type: "Feature", geometry, properties: { heading: headingDeg.read() ?? 0 } }));
      clearTimeout(timer);
      if (glide.isMoving(nowMs)) timer = setTimeout(draw, DRAW_USER_MS);
    };
    draw();
    const ends = [position, headingDeg].map(({ onChange }) => onChangeInFront(onChange, draw));
    return () => {
      clearTimeout(timer);
      for (const end of ends) end();
    };
  }, [glide, position, headingDeg]);
  const layers = useLayers(user.layers);
  return (
    <GeoJSONSource id="user" data={text ?? '{"type":"FeatureCollection","features":[]}'}>
      {layers}
    </GeoJSONSource>
  );
}

export function MapView(props: MapViewProps) {
  const { ref, user, follow, contentInset, data, markers = [], attribution } = props;
  const { onStyleLoaded, onRegionChanged, onPress, onLongPress, onFollowEnded } = props;
  const map = useRef<MapRef>(null);
  const camera = useRef<CameraRef>(null);
  /**
   * Until the first style is there, the library ends the program when it is asked something, forgets where the
   * camera was sent, and loses the layers of whatever lies on the map if another style comes first.
   */
  const [isOpen, setOpen] = useState(false);
  const [isSeen, setSeen] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setSeen, VEIL_MS, true);
    return () => clearTimeout(timer);
  }, []);
  const [glide] = useState(createGlide);
  const follows = useRef(false);
  const leg = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** Where zoom, direction and pitch were sent while the map follows: each leg goes on there. */
  const sentTo = useRef<Omit<CameraMove, "center" | "durationMs">>({});

  const goOn = useCallback(
    (durationMs = LEG_MS) => {
      clearTimeout(leg.current);
      const nowMs = performance.now();
      const place = glide.at(nowMs + durationMs);
      if (!follows.current || !place) return;
      const stop = { center: [place.lon, place.lat] as [number, number], ...sentTo.current };
      camera.current?.setStop({ ...stop, duration: durationMs, easing: "linear" }).catch(() => {});
      if (glide.isMoving(nowMs)) leg.current = setTimeout(goOn, durationMs);
    },
    [glide],
  );

  const { position } = user;
  useEffect(() => {
    const hear = () => {
      const fix = position.read();
      if (fix) glide.hear(fix, performance.now());
      goOn();
    };
    hear();
    return position.onChange(hear);
  }, [glide, position, goOn]);
  useEffect(() => {
    if (isOpen) goOn();
  }, [isOpen, goOn]);

  const stopFollowing = useCallback(() => {
    if (!follows.current) return;
    follows.current = false;
    clearTimeout(leg.current);
    onFollowEnded?.();
  }, [onFollowEnded]);

  useEffect(() => {
    if (!follow) return stopFollowing();
    follows.current = true;
    sentTo.current = {};
    goOn(SOFT_MS);
  }, [follow, stopFollowing, goOn]);
  useEffect(() => () => clearTimeout(leg.current), []);

  /** The library does not promise to find the topmost first. */
  const fromTop = useRef<readonly string[]>([]);
  fromTop.current = data.flatMap(({ layers }) => layers.map(({ id }) => id)).reverse();

  useImperativeHandle(ref, () => {
    const its = async (): Promise<MapRef> => {
      if (!isOpen || !map.current) throw new Error("The map is not there yet");
      return map.current;
    };
    return {
      async setCamera({ center, durationMs, ...rest }) {
        await its();
        // Without a car to follow, no leg would take the rest along.
        if (follows.current && glide.at(performance.now())) {
          sentTo.current = { ...sentTo.current, ...rest };
          goOn(durationMs || SOFT_MS);
        } else {
          const to = center ? { ...rest, center: [...center] as [number, number] } : rest;
          await camera.current?.setStop({ ...to, duration: durationMs, easing: "ease" });
        }
        await wait(durationMs);
      },
      getView: async () => (await its()).getViewState(),
      getBounds: async () => (await its()).getBounds(),
      project: async ([lon, lat]) => {
        const [x, y] = await (await its()).project([lon, lat]);
        return { x, y };
      },
      unproject: async ({ x, y }) => (await its()).unproject([x, y]),
      async queryFeatures([left, top, right, bottom], layerIds) {
        const box: [[number, number], [number, number]] = [
          [left, top],
          [right, bottom],
        ];
        const view = await its();
        const layers = fromTop.current.filter((id) => layerIds.includes(id));
        const found = layers.map((id) => view.queryRenderedFeatures(box, { layers: [id] }));
        return (await Promise.all(found)).flat().map(({ properties }) => properties ?? {});
      },
    };
  }, [glide, goOn, isOpen]);

  const initialView = useRef(props.initialView).current;
  const { mapStyle } = props;
  // The library would make the text anew at every draw.
  const style = useMemo(() => JSON.stringify(mapStyle), [mapStyle]);
  const { images } = props;
  const pictures = useMemo(() => Object.fromEntries(Object.entries(images).map(pictureOf)), [images]);
  return (
    <>
      <NativeMap
        ref={map}
        androidView={props.isInFront ? "texture" : "surface"}
        style={StyleSheet.absoluteFill}
        mapStyle={style}
        contentInset={contentInset}
        logo={false}
        compass={false}
        scaleBar={false}
        attribution={attribution !== undefined}
        {...(attribution && { attributionPosition: attribution })}
        accessibilityLabel={props.label}
        onDidFinishLoadingStyle={() => {
          setOpen(true);
          onStyleLoaded?.();
        }}
        onDidFailLoadingMap={() => props.onStyleFailed?.()}
        onDidFinishRenderingMapFully={() => setSeen(true)}
        onRegionWillChange={({ nativeEvent }) => {
          if (isByUser(nativeEvent)) stopFollowing();
        }}
        onRegionDidChange={({ nativeEvent }) => {
          const { bounds, zoom, bearing } = nativeEvent;
          onRegionChanged?.({ bounds, zoom, bearing, byUser: isByUser(nativeEvent) });
        }}
        onPress={(event) => onPress?.(tapOf(event))}
        onLongPress={(event) => onLongPress?.(tapOf(event))}
      >
        <Camera ref={camera} initialViewState={{ ...initialView, center: [...initialView.center] }} />
        <Images images={pictures} />
        {isOpen && (
          <>
            {data.map((each, n) => (
              <Data key={each.id} of={each} beforeId={(data[n + 1] ?? user).layers[0]?.id} />
            ))}
            <User glide={glide} user={user} />
            {markers.map(({ id, at: [lon, lat], view }) => (
              <Marker key={id} id={id} lngLat={[lon, lat]} anchor="bottom">
                {view}
              </Marker>
            ))}
          </>
        )}
      </NativeMap>
      {!isSeen && <View style={[styles.veil, { backgroundColor: props.background }]} />}
    </>
  );
}

const styles = StyleSheet.create({
  veil: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
});
