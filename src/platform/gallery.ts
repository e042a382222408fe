/*
 * Opens the system's picker for pictures or for one clip and turns its answer into the app's own
 * types. Both ways go through pick, which makes a cancelled choice an empty list, so neither
 * caller has to tell the cases apart.
 */
import { type ImagePickerOptions, launchImageLibraryAsync } from "expo-image-picker";
import type { Gallery } from "./gallery.types";

const CANCELLED = { assets: [] };

async function pick(options: ImagePickerOptions) {
  const { assets } = (await launchImageLibraryAsync(options)) ?? CANCELLED;
  return assets ?? [];
}

export const gallery: Gallery = {
  // Android's own picker hands over what the person chose, and needs no permission for it.
  requestPermission: async () => ({ granted: true }),
  async pickPictures({ multiple = false, limit, crop, exif = false, quality = 1 } = {}) {
    // A crop of "free" turns editing on but leaves the aspect undefined; only a crop with w and h
    // fixes the shape.
    const assets = await pick({
      mediaTypes: ["images"],
      allowsMultipleSelection: multiple,
      // 0 stands for "any number".
      selectionLimit: limit ?? 0,
      allowsEditing: crop !== undefined,
      aspect: crop && crop !== "free" ? [crop.w, crop.h] : undefined,
      exif,
      quality,
    });
    return assets.map(({ uri, width, height, exif: written }) => ({
      uri,
      width,
      height,
      exif: written ?? undefined,
    }));
  },
  async pickClip() {
    const [clip] = await pick({ mediaTypes: ["videos"], quality: 1 });
    // After a cancel the list is empty and clip undefined, which gives null; a clip of unknown
    // length gets 0.
    return clip ? { uri: clip.uri, durationMs: clip.duration ?? 0 } : null;
  },
};
