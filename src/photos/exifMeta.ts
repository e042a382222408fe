// What a picture's camera noted, as far as it may go along with an upload: when and where it was taken, and by
// what. Libraries and phones write the same things in several forms.
type Exif = Readonly<Record<string, unknown>>;

export interface PhotoExif {
  /** The picture's size before it was shrunk, in pixels. */
  ow: number | null;
  oh: number | null;
  /** When it was taken, in ms since the epoch. */
  shotAt?: number;
  lat?: number;
  lon?: number;
  altM?: number;
  /** The camera's maker and model. */
  cam?: string;
}

const DATE = /^(\d{4}):(\d\d):(\d\d)[ T](\d\d:\d\d:\d\d)/;
const OFFSET = /^[+-]\d\d:\d\d$/;

const textOf = (value: unknown): string => (typeof value === "string" ? value : "");

function shotAtOf(exif: Exif): number | undefined {
  const [, year, month, day, time] =
    DATE.exec(textOf(exif["DateTimeOriginal"]) || textOf(exif["DateTime"])) ?? [];
  if (!year) return undefined;
  const offset = textOf(exif["OffsetTimeOriginal"]) || textOf(exif["OffsetTime"]);
  // Without an offset it is the time of the phone's own zone.
  const atMs = Date.parse(`${year}-${month}-${day}T${time}${OFFSET.test(offset) ? offset : ""}`);
  return Number.isNaN(atMs) ? undefined : atMs;
}

/** "3/2" is 1.5, "7" is 7. */
function partOf(text: string): number {
  const [above = "", below = "1"] = text.split("/");
  return above && Number(below) !== 0 ? Number(above) / Number(below) : Number.NaN;
}

/** A number, or a text of degrees, minutes and seconds. */
function measureOf(value: unknown): number | undefined {
  if (typeof value === "number") return Number.isFinite(value) ? value : undefined;
  const parts = textOf(value)
    .split(/[,\s]+/)
    .filter(Boolean)
    .map(partOf);
  if (parts.length === 0 || !parts.every(Number.isFinite)) return undefined;
  const [degrees = 0, minutes = 0, seconds = 0] = parts;
  return degrees + minutes / 60 + seconds / 3600;
}

function placeOf(exif: Exif): Pick<PhotoExif, "lat" | "lon" | "altM"> {
  const gps = (exif["GPS"] ?? exif["{GPS}"] ?? exif) as Exif;
  const read = (name: string): unknown => gps[`GPS${name}`] ?? gps[name];
  const signed = (name: string, negative: string): number | undefined => {
    const value = measureOf(read(name));
    const isNegative = textOf(read(`${name}Ref`)).toUpperCase() === negative;
    return value !== undefined && isNegative ? -Math.abs(value) : value;
  };
  const lat = signed("Latitude", "S");
  const lon = signed("Longitude", "W");
  const altM = measureOf(read("Altitude"));
  return {
    // Cameras without a fix write zeros.
    ...(lat !== undefined && lon !== undefined && (lat !== 0 || lon !== 0) && { lat, lon }),
    ...(altM !== undefined && { altM: String(read("AltitudeRef")) === "1" ? -altM : altM }),
  };
}

/** `width` and `height` are those of the picture as it was picked. */
export function exifMeta(
  exif: Exif | null | undefined,
  width?: number | null,
  height?: number | null,
): PhotoExif {
  const size = { ow: width || null, oh: height || null };
  if (!exif) return size;
  const shotAt = shotAtOf(exif);
  const cam = [exif["Make"], exif["Model"]]
    .map((part) => textOf(part).trim())
    .filter(Boolean)
    .join(" ");
  return { ...size, ...(shotAt !== undefined && { shotAt }), ...placeOf(exif), ...(cam && { cam }) };
}
