import {
  OfflineManager,
  type OfflinePack,
  type OfflinePackError,
  type OfflinePackStatus,
} from "@maplibre/maplibre-react-native";
import type { MapStore, PackListener, PackStatus } from "./mapStore.types";

/** The library counts bytes in 32 bits: from 2 GB on they come out negative. */
const WRAPPED = 2 ** 32;

/** Nothing at all for a pack that was deleted meanwhile, and no number before its size is known. */
const statusOf = (its: OfflinePackStatus | null): PackStatus => ({
  state: its?.state ?? "inactive",
  percent: its?.percentage || 0,
  tileBytes: its ? (its.completedTileSize + WRAPPED) % WRAPPED : 0,
});

const listeners = ({ onProgress, onError }: PackListener) =>
  [
    ({ id }: OfflinePack, status: OfflinePackStatus) => onProgress(id, statusOf(status)),
    ({ id }: OfflinePack, { message }: OfflinePackError) => onError(id, message),
  ] as const;

export const mapStore: MapStore = {
  async create({ styleUrl, bounds, minZoom, maxZoom, metadata }, listener) {
    const area = { mapStyle: styleUrl, bounds: [...bounds] as [number, number, number, number] };
    const pack = await OfflineManager.createPack(
      { ...area, minZoom, maxZoom, metadata: { ...metadata } },
      ...listeners(listener),
    );
    return pack.id;
  },
  list: () => OfflineManager.getPacks(),
  status: async (id) => statusOf(await (await OfflineManager.getPack(id)).status()),
  async resume(id, listener) {
    const pack = await OfflineManager.getPack(id);
    // A pack from an earlier run of the program is silent until somebody listens.
    await OfflineManager.addListener(id, ...listeners(listener));
    await pack.resume();
  },
  pause: async (id) => (await OfflineManager.getPack(id)).pause(),
  remove: (id) => OfflineManager.deletePack(id),
  setSeenMax: (bytes) => OfflineManager.setMaximumAmbientCacheSize(bytes),
};
