// Sound samples as an MP3 file. A library of the LGPL does the work: only `dev/` and scripts use it.
import { Mp3Encoder } from "@breezystack/lamejs";

/** Mono. Rates of 16,000 to 48,000 samples a second; speech is fine with 48 kbit/s. */
export function mp3(samples: Int16Array, rate: number, kbps = 48): Buffer {
  const encoder = new Mp3Encoder(1, rate, kbps);
  // The encoder gives signed bytes, whatever its types say.
  return Buffer.concat([encoder.encodeBuffer(samples), encoder.flush()].map((part) => Buffer.from(part)));
}
