// A text as a QR code, in one path. Lengths are in modules, the code's own squares.
import { strToU8 } from "fflate";
import { create } from "qrcode";

/** Light all around, without which a camera may not find the code. */
const RIM = 4;

/** `width` is that of the whole square, the light rim included. */
export function qrPath(text: string): { width: number; path: string } {
  const { modules } = create([{ data: strToU8(text), mode: "byte" }], { errorCorrectionLevel: "M" });
  const { size } = modules;
  let path = "";
  for (let row = 0; row < size; row++) {
    let start = -1;
    // One column more, which is light, ends what reaches the edge.
    for (let column = 0; column <= size; column++) {
      const isDark = column < size && modules.get(row, column) === 1;
      if (isDark && start < 0) start = column;
      if (isDark || start < 0) continue;
      const length = column - start;
      path += `M${start + RIM} ${row + RIM}h${length}v1h${-length}z`;
      start = -1;
    }
  }
  return { width: size + 2 * RIM, path };
}
