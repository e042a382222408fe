/*
 * Decodes a picture in the browser, draws it scaled onto a white canvas and encodes that as JPEG.
 */
import type { PictureEncoder } from "./pictureEncoder.types";

export const pictureEncoder: PictureEncoder = {
  async toJpeg(uri, size, quality) {
    const whole = await createImageBitmap(await (await fetch(uri)).blob());
    // One given side sets the scale for both: 4000 × 3000 with a width of 1000 gives 0.25, so 1000
    // × 750.
    const scale = !size ? 1 : "width" in size ? size.width / whole.width : size.height / whole.height;
    // Keeps a very narrow picture from rounding down to a side of 0.
    const [width, height] = [whole.width, whole.height].map((side) => Math.max(1, Math.round(side * scale)));
    const canvas = new OffscreenCanvas(width as number, height as number);
    const context = canvas.getContext("2d");
    if (!context) throw new Error("The browser draws no pictures");
    // What is transparent would turn black.
    context.fillStyle = "#fff";
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(whole, 0, 0, canvas.width, canvas.height);
    whole.close();
    const jpeg = await canvas.convertToBlob({ type: "image/jpeg", quality });
    return { bytes: new Uint8Array(await jpeg.arrayBuffer()), width: canvas.width, height: canvas.height };
  },
};
