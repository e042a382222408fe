/** How much larger than designed the kit has to write; the phone enlarges texts by itself. */
export const textScale = 1;
