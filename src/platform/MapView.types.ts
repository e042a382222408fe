import type { FeatureCollection } from "geojson";
import type { LayerSpecification, StyleSpecification } from "maplibre-gl";
import type { ReactElement, Ref } from "react";
import type { ImageSourcePropType } from "react-native";

/** As map data has them: the longitude first. */
export type LonLat = readonly [lon: number, lat: number];
/** West, south, east, north. */
export type Bounds = readonly [number, number, number, number];
export type StyleDocument = StyleSpecification;

/** What the map reads for itself whenever it changes, without its component being drawn again. */
export interface Feed<T> {
  read(): T;
  /** Gives the function that ends it. */
  onChange(listener: () => void): () => void;
}

export interface CameraView {
  center: LonLat;
  zoom: number;
  /** Which direction is up, in degrees. */
  bearing: number;
  pitch: number;
}

export interface CameraMove extends Partial<CameraView> {
  /** 0 is at once. */
  durationMs: number;
}

/** Where the phone is. */
export interface UserPosition {
  lat: number;
  lon: number;
  speedMs: number | null;
  headingDeg: number | null;
  /** When the position was true. */
  atMs: number;
}

type SourceKey = "source" | "source-layer";
type WithoutSource<T> = T extends LayerSpecification ? Omit<T, SourceKey> : never;
/** A layer of the published style format; its source is the one it stands with. */
export type DataLayer = WithoutSource<LayerSpecification>;

/** One source with the layers that draw it, the lowest first. */
export type MapData =
  | { id: string; data: Feed<FeatureCollection>; layers: readonly DataLayer[] }
  /** Picture tiles: an address with {z}, {x} and {y}. */
  | { id: string; tiles: string; tileSize: number; layers: readonly DataLayer[] };

export interface MapPicture {
  source: ImageSourcePropType;
  /** So many pixels make up a point where a layer draws it at size 1. */
  scale: number;
}

/** A view that stands on a place with the middle of its foot, above all layers. */
export interface MapMarker {
  id: string;
  at: LonLat;
  view: ReactElement;
}

export interface Region {
  bounds: Bounds;
  zoom: number;
  bearing: number;
  byUser: boolean;
}

export interface MapTap {
  x: number;
  y: number;
  lat: number;
  lon: number;
}

/** What a drawn feature carries; lists may come as JSON text. */
export type FeatureProperties = Readonly<Record<string, unknown>>;

/** Everything may reject, and does while the map is not there yet. */
export interface MapHandle {
  /** Resolves when the camera has arrived. */
  setCamera(move: CameraMove): Promise<void>;
  getView(): Promise<CameraView>;
  getBounds(): Promise<Bounds>;
  project(at: LonLat): Promise<{ x: number; y: number }>;
  unproject(point: { x: number; y: number }): Promise<LonLat>;
  /** What is drawn in a box of the screen, the topmost first. */
  queryFeatures(
    box: readonly [left: number, top: number, right: number, bottom: number],
    layerIds: readonly string[],
  ): Promise<FeatureProperties[]>;
}

/** What a map needs to open. */
export interface FirstSight {
  ground: StyleDocument;
  initialView: MapViewProps["initialView"];
  contentInset: MapViewProps["contentInset"];
}

export interface MapViewProps {
  ref?: Ref<MapHandle>;
  mapStyle: StyleDocument;
  /** Seen until the map has something to show. */
  background: string;
  /** Counts once, when the map appears. */
  initialView: Pick<CameraView, "center" | "zoom"> & Partial<CameraView>;
  /**
   * The user's position glides between two fixes. It is drawn above everything else; its feature has the
   * property `heading`.
   */
  user: {
    position: Feed<UserPosition | null>;
    headingDeg: Feed<number | null>;
    layers: readonly DataLayer[];
  };
  /** Keeps the user's position at the camera's centre, without turning the map. A finger on the map ends it. */
  follow: boolean;
  /** It lies in front of another map. Android does not say which of two usual ones is seen. */
  isInFront?: boolean;
  /** Something hides the whole map: it needs to be right only once it is seen again. */
  isCovered?: boolean;
  /** Moves the camera's centre on the screen. */
  contentInset: { top?: number; bottom?: number };
  /** Where the names of the map's makers stand. */
  attribution?: { bottom: number; left: number } | undefined;
  /** For screen readers. */
  label: string;
  images: Readonly<Record<string, MapPicture>>;
  /** Above the style's own layers, in this order; so they stay whatever else changes. */
  data: readonly MapData[];
  markers?: readonly MapMarker[];
  /** Also after each change of style. */
  onStyleLoaded?: () => void;
  /** The style cannot be drawn. The map waits for another one. */
  onStyleFailed?: () => void;
  /** After each finished move; while the map follows, about once a second. */
  onRegionChanged?: (region: Region) => void;
  onPress?: (tap: MapTap) => void;
  onLongPress?: (tap: MapTap) => void;
  onFollowEnded?: () => void;
}
