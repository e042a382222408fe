// Browsers record clips as MP4 files that come in fragments. Those can be streamed as they are, so that no encoder is
// needed here: each fragment is a segment of the stream.

interface Box {
  type: string;
  /** Where its content lies in the file. */
  start: number;
  end: number;
  /** Where the box itself begins. */
  from: number;
}

export interface Film {
  w: number;
  h: number;
  /** What a player needs before any segment. */
  head: Buffer;
  segments: readonly { bytes: Buffer; seconds: number }[];
}

const HEADER = 8;
const HOLD_BOXES = ["moov", "trak", "mdia", "moof", "traf"];

/** The boxes of a file, each followed by those in it. */
function boxesOf(file: Buffer, from = 0, to = file.length): Box[] {
  if (from + HEADER > to) return [];
  const size = file.readUInt32BE(from) || to - from;
  const end = from + size;
  if (size < HEADER || end > to) return [];
  const box = { type: file.toString("latin1", from + 4, from + HEADER), start: from + HEADER, end, from };
  const inside = HOLD_BOXES.includes(box.type) ? boxesOf(file, box.start, end) : [];
  return [box, ...inside, ...boxesOf(file, end, to)];
}

const HAS_DEFAULT_DURATION = 0x8;
const HAS_OFFSET = 0x1;
const HAS_FIRST_FLAGS = 0x4;
/** Each sample may have a duration, a size, flags and a shift, of four bytes each. */
const SAMPLE_FIELDS = [0x100, 0x200, 0x400, 0x800];
const [HAS_DURATIONS = 0] = SAMPLE_FIELDS;

/** How long a run of samples takes, in units of its track. */
function lengthOf(file: Buffer, run: Box, track: Box): number {
  const flags = file.readUInt32BE(run.start) & 0xffffff;
  const count = file.readUInt32BE(run.start + 4);
  if (!(flags & HAS_DURATIONS)) {
    const hasDefault = file.readUInt32BE(track.start) & HAS_DEFAULT_DURATION;
    return hasDefault ? count * file.readUInt32BE(track.start + 8) : 0;
  }
  const step = 4 * SAMPLE_FIELDS.filter((field) => flags & field).length;
  const first = run.start + 8 + (flags & HAS_OFFSET ? 4 : 0) + (flags & HAS_FIRST_FLAGS ? 4 : 0);
  let sum = 0;
  for (let n = 0; n < count; n++) sum += file.readUInt32BE(first + n * step);
  return sum;
}

/** Up to 1920 by 1080. */
const VP9_LEVEL = 40;

/** Browsers leave out how much a player must be able to do, and players then refuse. */
function withLevel(head: Buffer): Buffer {
  const whole = Buffer.from(head);
  const settings = whole.indexOf("vpcC");
  const at = settings + 9;
  if (settings >= 0 && whole[at] === 0) whole[at] = VP9_LEVEL;
  return whole;
}

/** Null for a file that does not come in fragments. */
export function filmOf(file: Buffer): Film | null {
  const boxes = boxesOf(file);
  const first = (type: string, after = 0) => boxes.find((box) => box.type === type && box.from >= after);
  const [track, clock, start] = [first("tkhd"), first("mdhd"), first("moof")];
  if (!track || !clock || !start) return null;
  const isLong = file[clock.start] === 1;
  const unitsASecond = file.readUInt32BE(clock.start + (isLong ? 20 : 12));
  const starts = boxes.filter(({ type }) => type === "moof").map(({ from }) => from);
  const end = first("mfra")?.from ?? file.length;
  return {
    // Whole pixels are in the upper half.
    w: file.readUInt16BE(track.end - 8),
    h: file.readUInt16BE(track.end - 4),
    head: withLevel(file.subarray(0, start.from)),
    segments: starts.map((from, n) => {
      const [its, run] = [first("tfhd", from), first("trun", from)];
      const seconds = its && run ? lengthOf(file, run, its) / unitsASecond : 0;
      return { bytes: file.subarray(from, starts[n + 1] ?? end), seconds };
    }),
  };
}

/** The list of segments that a player reads first. */
export const playlistOf = ({ segments }: Film): string =>
  [
    "#EXTM3U",
    "#EXT-X-VERSION:7",
    `#EXT-X-TARGETDURATION:${Math.ceil(Math.max(...segments.map(({ seconds }) => seconds)))}`,
    "#EXT-X-PLAYLIST-TYPE:VOD",
    '#EXT-X-MAP:URI="head.mp4"',
    ...segments.flatMap(({ seconds }, n) => [`#EXTINF:${seconds.toFixed(3)},`, `${n}.m4s`]),
    "#EXT-X-ENDLIST",
    "",
  ].join("\n");
