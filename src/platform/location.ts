import * as Native from "expo-location";
import * as TaskManager from "expo-task-manager";
import type { Accuracy, Location, Position } from "./location.types";
import { permissionOf } from "./permission";

const LEVEL: Readonly<Record<Accuracy, Native.Accuracy>> = {
  high: Native.Accuracy.High,
  balanced: Native.Accuracy.Balanced,
};

const positionOf = ({ coords, timestamp, mocked }: Native.LocationObject): Position => ({
  lat: coords.latitude,
  lon: coords.longitude,
  speedMs: coords.speed ?? null,
  headingDeg: coords.heading ?? null,
  accuracyM: coords.accuracy ?? null,
  atMs: timestamp,
  mocked: mocked === true,
});

/** Without this the system's dialog about location services would come up unasked. */
const QUIET = { mayShowUserSettingsDialog: false };

export const location: Location = {
  foreground: {
    get: async () => permissionOf(await Native.getForegroundPermissionsAsync()),
    request: async () => permissionOf(await Native.requestForegroundPermissionsAsync()),
  },
  background: {
    get: async () => permissionOf(await Native.getBackgroundPermissionsAsync()),
    request: async () => permissionOf(await Native.requestBackgroundPermissionsAsync()),
  },
  servicesOn: Native.hasServicesEnabledAsync,
  askServicesOn: Native.enableNetworkProviderAsync,
  async lastKnown(maxAgeMs) {
    const known = await Native.getLastKnownPositionAsync(maxAgeMs === undefined ? {} : { maxAge: maxAgeMs });
    return known && positionOf(known);
  },
  current: async (accuracy) =>
    positionOf(await Native.getCurrentPositionAsync({ ...QUIET, accuracy: LEVEL[accuracy] })),
  async watch({ accuracy, intervalMs }, listener) {
    const subscription = await Native.watchPositionAsync(
      { ...QUIET, accuracy: LEVEL[accuracy], timeInterval: intervalMs, distanceInterval: 0 },
      (found) => listener(positionOf(found)),
    );
    return () => subscription.remove();
  },
  reverseGeocode: (latitude, longitude) => Native.reverseGeocodeAsync({ latitude, longitude }),

  defineTask(task, handler) {
    TaskManager.defineTask<{ locations?: Native.LocationObject[] } | undefined>(
      task,
      async ({ data, error }) => handler({ positions: (data?.locations ?? []).map(positionOf), error }),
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
  stopUpdates: Native.stopLocationUpdatesAsync,
  updatesStarted: Native.hasStartedLocationUpdatesAsync,
};
