import { R } from "../../ui/theme";

/**
 * The room that a picture takes in a post: all the width, in its own shape, but no higher than `tallest`. `otherwise`
 * is its width by its height where nobody measured it.
 */
export const frameFor = (w = 0, h = 0, otherwise: number, tallest: number) =>
  ({
    width: "100%",
    aspectRatio: w > 0 && h > 0 ? w / h : otherwise,
    maxHeight: tallest,
    borderRadius: R.md,
    overflow: "hidden",
  }) as const;
