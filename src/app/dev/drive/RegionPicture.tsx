// The region around the car, in squares that the stand-in server draws. They are laid out once; per
// position the whole picture is moved, and the car stays in its place on the screen.
import { memo } from "react";
import { Image, StyleSheet, useWindowDimensions, View } from "react-native";
import Animated from "react-native-reanimated";
import { Polyline, Svg } from "react-native-svg";
import { API_BASE } from "../../../core/config";
import { lang } from "../../../core/language";
import type { LatLon } from "../../../core/position";
import { useSource } from "../../../core/useSource";
import { Icon } from "../../../ui/icons/Icon";
import { type Palette, R } from "../../../ui/theme";
import { trip } from "./trip";

const TILE = 256;
/** Each square lies a little over the one before. */
const OVERLAP = 1;
/** How far down the screen the car is: the panel covers the foot. */
const CAR_Y = 0.4;
const CAR = 40;

interface Spot {
  x: number;
  y: number;
}

/** Where a place lies on the picture of the whole world, in points from its top left corner. */
function spotOf({ lat, lon }: LatLon, zoom: number): Spot {
  const size = TILE * 2 ** zoom;
  const north = Math.asinh(Math.tan((lat * Math.PI) / 180)) / Math.PI;
  return { x: ((lon + 180) / 360) * size, y: ((1 - north) / 2) * size };
}

interface TilesProps {
  folder: string;
  zoom: number;
  column: number;
  row: number;
  /** How many to each side. */
  across: number;
  down: number;
  originX: number;
  originY: number;
}

const Tiles = memo(function Tiles({ folder, zoom, column, row, across, down, originX, originY }: TilesProps) {
  const tiles = [];
  for (let x = column - across; x <= column + across; x++) {
    for (let y = row - down; y <= row + down; y++) {
      const at = { left: x * TILE - originX, top: y * TILE - originY };
      tiles.push(
        <Image
          key={`${x}/${y}`}
          source={{ uri: `${folder}/${zoom}/${x}/${y}.png` }}
          style={[styles.tile, at]}
        />,
      );
    }
  }
  return tiles;
});

interface LegProps {
  places: readonly LatLon[];
  /** The car is still on its way to the last place. */
  isNewest: boolean;
  zoom: number;
  originX: number;
  originY: number;
  stroke: string;
  strokeWidth: number;
}

const Leg = memo(function Leg({ places, isNewest, zoom, originX, originY, ...stroke }: LegProps) {
  const points = places
    .slice(0, isNewest ? -1 : undefined)
    .map((place) => spotOf(place, zoom))
    .map(({ x, y }) => `${(x - originX).toFixed(1)},${(y - originY).toFixed(1)}`)
    .join(" ");
  return <Polyline points={points} fill="none" strokeLinecap="round" strokeLinejoin="round" {...stroke} />;
});

export function RegionPicture({ zoom, isDark, c }: { zoom: number; isDark: boolean; c: Palette }) {
  const { width, height } = useWindowDimensions();
  const { position, track, turnedDeg, stepMs } = useSource(trip);
  const start = track[0]?.[0];
  if (!position || !start) return null;

  // Counted from the drive's start, because far from zero a browser places things only roughly.
  const first = spotOf(start, zoom);
  const origin = { x: Math.round(first.x), y: Math.round(first.y) };
  const car = spotOf(position, zoom);
  const folder = `${API_BASE}/dev-map/${isDark ? "night" : "day"}`;
  const tiles = {
    zoom,
    column: Math.floor(car.x / TILE),
    row: Math.floor(car.y / TILE),
    across: Math.ceil(width / 2 / TILE),
    down: Math.ceil((height * (1 - CAR_Y)) / TILE),
    originX: origin.x,
    originY: origin.y,
  };
  const glide = { transitionDuration: stepMs, transitionTimingFunction: "linear" } as const;
  return (
    <View style={StyleSheet.absoluteFill} aria-hidden>
      <View style={styles.car}>
        <Animated.View
          key={`${zoom} ${origin.x} ${origin.y}`}
          style={[
            glide,
            {
              transitionProperty: "transform",
              transform: [{ translateX: origin.x - car.x }, { translateY: origin.y - car.y }],
            },
          ]}
        >
          <Tiles {...tiles} folder={folder} />
          <Svg style={[styles.track]} width={1} height={1}>
            {[
              { stroke: isDark ? c.casingDark : c.casingLight, strokeWidth: 8 },
              { stroke: c.route, strokeWidth: 5 },
            ].map((stroke) =>
              track.map((places, n) => (
                <Leg
                  key={`${stroke.strokeWidth} ${n}`}
                  places={places}
                  isNewest={n === track.length - 1}
                  zoom={zoom}
                  originX={origin.x}
                  originY={origin.y}
                  {...stroke}
                />
              )),
            )}
          </Svg>
          <Tiles {...tiles} folder={`${folder}/${lang()}`} />
        </Animated.View>
      </View>
      <Animated.View
        testID="car"
        style={[
          styles.car,
          styles.marker,
          { backgroundColor: c.mapAccent },
          glide,
          { transitionProperty: "transform", transform: [{ rotate: `${turnedDeg}deg` }] },
        ]}
      >
        <Icon name="nav" color="#ffffff" size={22} />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  /** Has no size: what lies in it is placed from this point. */
  car: { position: "absolute", left: "50%", top: `${CAR_Y * 100}%` },
  tile: { position: "absolute", width: TILE + OVERLAP, height: TILE + OVERLAP },
  track: { position: "absolute", left: 0, top: 0, overflow: "visible" },
  marker: {
    width: CAR,
    height: CAR,
    marginLeft: -CAR / 2,
    marginTop: -CAR / 2,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 3,
    borderColor: "#ffffff",
    borderRadius: R.pill,
    boxShadow: "0 2px 8px rgba(0,0,0,0.35)",
  },
});
