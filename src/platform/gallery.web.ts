import { simulatedPermission } from "./browser/permissions";
import { controls, happened } from "./browser/phone";
import type { Gallery, PickedPicture } from "./gallery.types";

const permission = simulatedPermission("gallery");

export const galleryControls = controls("gallery", {
  /** What the next picks give, one after another, in place of the browser's own question; null cancels. */
  next: [] as (readonly Blob[] | null)[],
});

function askForFiles(accept: string, multiple: boolean): Promise<readonly Blob[]> {
  const prepared = galleryControls.next.shift();
  if (prepared !== undefined) return Promise.resolve(prepared ?? []);
  const input = document.createElement("input");
  Object.assign(input, { type: "file", accept, multiple });
  input.dataset["testid"] = "gallery-files";
  input.style.display = "none";
  document.body.append(input);
  return new Promise((resolve) => {
    const answer = () => {
      input.remove();
      resolve([...(input.files ?? [])]);
    };
    input.onchange = answer;
    input.oncancel = answer;
    input.click();
  });
}

/** As Android's library writes it: texts as they are, and fractions such as "7/1, 53/1, 2400/100". */
function textOrNumberOf({ value }: { value: unknown }): unknown {
  const [first] = Array.isArray(value) ? value : [value];
  if (typeof first === "string") return first;
  if (Array.isArray(first)) return (value as number[][]).map((fraction) => fraction.join("/")).join(", ");
  if (Array.isArray(value) && value.length === 2) return value.join("/");
  return first;
}

async function exifOf(picture: Blob): Promise<PickedPicture["exif"]> {
  try {
    const { default: ExifReader } = await import("exifreader");
    const tags = ExifReader.load(await picture.arrayBuffer());
    return Object.fromEntries(
      Object.entries(tags).flatMap(([name, tag]) =>
        tag && "value" in tag ? [[name, textOrNumberOf(tag as { value: unknown })]] : [],
      ),
    );
  } catch {
    // Drawn pictures and screenshots have none.
    return undefined;
  }
}

async function picked(picture: Blob, withExif: boolean): Promise<PickedPicture> {
  const exif = withExif ? await exifOf(picture) : undefined;
  const uri = URL.createObjectURL(picture);
  // Node decodes no pictures.
  if (typeof createImageBitmap === "undefined") return { uri, width: 0, height: 0, exif };
  const { width, height } = await createImageBitmap(picture).catch(() => ({ width: 0, height: 0 }));
  return { uri, width, height, exif };
}

const PAST_ANY_END_S = 1e9;

function durationOf(uri: string): Promise<number> {
  const clip = document.createElement("video");
  return new Promise((resolve) => {
    clip.ondurationchange = () => {
      if (Number.isFinite(clip.duration)) resolve(Math.round(clip.duration * 1000));
      // A clip that a browser filmed does not say how long it is: only its end tells.
      else clip.currentTime = PAST_ANY_END_S;
    };
    clip.onerror = () => resolve(0);
    clip.src = uri;
  });
}

export const gallery: Gallery = {
  requestPermission: permission.request,
  async pickPictures({ multiple = false, limit = Number.POSITIVE_INFINITY, crop, exif = false } = {}) {
    const files = await askForFiles("image/*", multiple);
    happened("picked", { pictures: files.length });
    const [first] = files;
    if (crop && first) {
      const { cropPicture } = await import("./browser/cropPicture");
      const framed = await cropPicture(first, crop);
      // What the camera noted does not go into the part that was drawn anew.
      return framed
        ? [{ ...(await picked(framed, false)), exif: exif ? await exifOf(first) : undefined }]
        : [];
    }
    // A browser lets people choose as many as they like. Nobody looks at what is too many.
    const others = files
      .slice(limit)
      .map((file) => ({ uri: URL.createObjectURL(file), width: 0, height: 0 }));
    return [...(await Promise.all(files.slice(0, limit).map((file) => picked(file, exif)))), ...others];
  },
  async pickClip() {
    const [clip] = await askForFiles("video/*", false);
    if (!clip) return null;
    const uri = URL.createObjectURL(clip);
    return { uri, durationMs: typeof document === "undefined" ? 0 : await durationOf(uri) };
  },
};
