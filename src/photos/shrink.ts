// Makes a picked picture light enough for every upload. Nothing that the camera wrote into it leaves the phone
// that way: what may go along is read by `exifMeta`.
import { caught } from "../core/navlog/record";
import { pictureEncoder } from "../platform/pictureEncoder";
import type { EncodedPicture } from "../platform/pictureEncoder.types";

/** A try: the longest side in pixels and the quality from 0 to 1. */
export type ShrinkStep = readonly [longestSidePx: number, quality: number];

export interface ShrunkPhoto {
  jpeg: EncodedPicture["bytes"];
  w: number;
  h: number;
}

const MAX_BYTES = 1500 * 1024;
const STEPS: readonly ShrinkStep[] = [
  [1600, 0.82],
  [1280, 0.7],
];

function sizeFor(longestSidePx: number, width: number, height: number) {
  if (Math.max(width, height) <= longestSidePx) return null;
  return width >= height ? { width: longestSidePx } : { height: longestSidePx };
}

/**
 * Each step begins with the whole picture again, and the first that is light enough counts. Null when none is,
 * or when it is no picture. Width and height are those the picker told, if it did.
 */
export async function shrink(
  uri: string,
  width?: number | null,
  height?: number | null,
  steps: readonly ShrinkStep[] = STEPS,
): Promise<ShrunkPhoto | null> {
  try {
    for (const [longestSidePx, quality] of steps) {
      const size = sizeFor(longestSidePx, width || 0, height || 0);
      const { bytes, width: w, height: h } = await pictureEncoder.toJpeg(uri, size, quality);
      if (bytes.length > 0 && bytes.length <= MAX_BYTES) return { jpeg: bytes, w, h };
    }
  } catch (error) {
    caught("photos.shrink")(error);
  }
  return null;
}
