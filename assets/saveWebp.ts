/*
 * Turns SVG text into WebP files, with the file's path as the key of each entry. One browser page
 * serves all pictures of a call, one after another: it decodes the SVG, paints it on a canvas and
 * hands it back as base64 text, which Node turns into bytes and writes.
 */
import { writeFileSync } from "node:fs";
import { openBrowser } from "../e2e/browser.ts";

/** Draws SVG pictures into files, as many pixels wide as each says itself; a browser knows every effect. */
export async function saveWebp(pictures: Readonly<Record<string, string>>, quality = 0.9): Promise<void> {
  const browser = await openBrowser();
  const page = await browser.newPage();
  for (const [file, svg] of Object.entries(pictures)) {
    // This function runs in the page, not in Node. It sees no variable from outside, so `svg` and
    // `quality` are passed in, and its result has to be something that can be sent back, here a
    // string.
    const webp = await page.evaluate(
      async ({ svg, quality }) => {
        const picture = new Image();
        // Without the encoding, the first "#" of a colour or of `url(#…)` would end the data and
        // cut the drawing off.
        picture.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
        // The size is known and the picture can be painted only after this. An SVG that cannot be
        // read rejects here, and the call fails with it.
        await picture.decode();
        const canvas = document.createElement("canvas");
        // A canvas is 300 by 150 unless told otherwise, so it takes the size that the SVG gives
        // itself.
        canvas.width = picture.naturalWidth;
        canvas.height = picture.naturalHeight;
        canvas.getContext("2d")?.drawImage(picture, 0, 0);
        return canvas.toDataURL("image/webp", quality);
      },
      { svg, quality },
    );
    // The text looks like "data:image/webp;base64,…", and base64 has no comma, so the second part
    // is the whole picture.
    writeFileSync(file, Buffer.from(webp.split(",")[1] ?? "", "base64"));
  }
  await browser.close();
}
