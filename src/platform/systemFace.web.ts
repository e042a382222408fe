/** A browser's system may lack Thai and Armenian letters; the app's own face then lends them. */
export const systemFace: string | undefined = "system-ui, Manrope_400Regular, sans-serif";
