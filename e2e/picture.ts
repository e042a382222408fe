import type { Page } from "playwright-core";

/** A picture file of one colour, as large as from a camera. */
export async function picture(page: Page, colour: string) {
  const base64 = await page.evaluate((fill) => {
    const canvas = Object.assign(document.createElement("canvas"), { width: 2400, height: 1800 });
    const context = canvas.getContext("2d");
    if (context) context.fillStyle = fill;
    context?.fillRect(0, 0, 2400, 1800);
    return canvas.toDataURL("image/jpeg").split(",")[1] ?? "";
  }, colour);
  return { name: `${colour}.jpg`, mimeType: "image/jpeg", buffer: Buffer.from(base64, "base64") };
}
