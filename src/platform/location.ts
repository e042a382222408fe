import * as Native from "expo-location";
import {
  Location as Finder,
  type Position as Found,
  LocationProfile,
  PositionWatchHandle,
} from "expo-location/next";
import * as TaskManager from "expo-task-manager";
import { AppState } from "react-native";
import type { Accuracy, Address, Location, Position } from "./location.types";
import { permissionOf } from "./permission";

// The library has two interfaces. The newer one tells an unknown speed or direction from 0 and finds
// positions without Google's services. Only the older one goes on with the screen off for a person who
// allowed positions "while using the app", and only it knows streets.

const PROFILE: Readonly<Record<Accuracy, LocationProfile>> = {
  high: LocationProfile.AUTOMOTIVE_NAVIGATION,
  balanced: LocationProfile.DEFAULT,
};

const positionOf = ({
  coordinates,
  speed,
  heading,
  horizontalAccuracy,
  timestamp,
  mocked,
}: Found): Position => ({
  lat: coordinates.latitude,
  lon: coordinates.longitude,
  speedMs: speed,
  headingDeg: heading,
  accuracyM: horizontalAccuracy,
  atMs: timestamp,
  mocked,
});

/** The older interface gives 0 for a direction that is not known, and no car drives exactly north. */
const deliveredPositionOf = ({ coords, timestamp, mocked }: Native.LocationObject): Position => ({
  lat: coords.latitude,
  lon: coords.longitude,
  speedMs: coords.speed,
  headingDeg: coords.heading || null,
  accuracyM: coords.accuracy || null,
  atMs: timestamp,
  mocked: mocked === true,
});

/** The script engine frees a watch that nobody holds, and its positions stop. */
const watches = new Set<PositionWatchHandle>();

/** Without a network the phone may never answer. */
const GEOCODER_MS = 10_000;

/**
 * While the app is not in front, the phone runs script timers only as long as a delivery is being
 * handled, ten minutes at most, and then soon closes a script that it started for the task alone. So
 * one delivery stays open. The phone counts anew only after a moment without any.
 */
const OPEN_MS = 9 * 60_000;
const MOMENT_MS = 1000;
let open: { readonly sinceMs: number; end(): void } | null = null;
let endedMs = Number.NEGATIVE_INFINITY;

function endOpen(): void {
  open?.end();
  open = null;
  endedMs = performance.now();
}

/** Looks at each delivery, for a timer might have been stopped. */
function stayOpen(): Promise<void> | undefined {
  const nowMs = performance.now();
  if (open && nowMs - open.sinceMs >= OPEN_MS) endOpen();
  if (open || nowMs - endedMs < MOMENT_MS) return;
  return new Promise((end) => {
    open = { sinceMs: nowMs, end };
  });
}

export const location: Location = {
  foreground: {
    get: async () => permissionOf(await Native.getForegroundPermissionsAsync()),
    request: async () => permissionOf(await Native.requestForegroundPermissionsAsync()),
  },
  background: {
    get: async () => permissionOf(await Native.getBackgroundPermissionsAsync()),
    request: async () => permissionOf(await Native.requestBackgroundPermissionsAsync()),
  },
  servicesOn: async () => Finder.hasLocationServicesEnabled(),
  async askServicesOn() {
    if (!(await Finder.enableLocationServices())) throw new Error("Location services stay off");
  },
  async lastKnown() {
    const known = await Finder.getPosition({ timeout: 0 });
    return known && positionOf(known);
  },
  async current(accuracy) {
    // When no new position comes, the phone gives the last one it had, however old.
    const known = await Finder.getPosition({ timeout: 0 });
    const found = await Finder.getPosition({ profile: PROFILE[accuracy] });
    if (!found || found.timestamp === known?.timestamp) throw new Error("No position was found");
    return positionOf(found);
  },
  async watch({ accuracy, intervalMs }, listener) {
    const watch = new PositionWatchHandle(PROFILE[accuracy]);
    watch.withInterval(intervalMs / 1000).restart();
    watch.addListener((found) => listener(positionOf(found)));
    watches.add(watch);
    return () => {
      if (watches.delete(watch)) watch.dispose();
    };
  },
  async reverseGeocode(latitude, longitude) {
    if (AppState.currentState !== "active") {
      const places = await Finder.reverseGeocode({ latitude, longitude });
      return places.map(
        ({ name, city, isoCountryCode }): Address => ({
          name,
          street: null,
          streetNumber: null,
          city,
          subregion: null,
          region: null,
          isoCountryCode,
        }),
      );
    }
    let timer: ReturnType<typeof setTimeout> | undefined;
    const late = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error("The phone knows no address now")), GEOCODER_MS);
    });
    return Promise.race([Native.reverseGeocodeAsync({ latitude, longitude }), late]).finally(() =>
      clearTimeout(timer),
    );
  },

  defineTask(task, handler) {
    TaskManager.defineTask<{ locations?: Native.LocationObject[] } | undefined>(
      task,
      async ({ data, error }) => {
        handler({ positions: (data?.locations ?? []).map(deliveredPositionOf), error });
        await stayOpen();
      },
    );
  },
  startUpdates: (task, { intervalMs, notification }) =>
    Native.startLocationUpdatesAsync(task, {
      accuracy: Native.Accuracy.High,
      timeInterval: intervalMs,
      distanceInterval: 0,
      foregroundService: {
        notificationTitle: notification.title,
        notificationBody: notification.body,
        notificationColor: notification.color,
      },
    }),
  async stopUpdates(task) {
    await Native.stopLocationUpdatesAsync(task);
    endOpen();
  },
  updatesStarted: (task) => Native.hasStartedLocationUpdatesAsync(task),
};
