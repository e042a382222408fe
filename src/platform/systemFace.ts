/** The face of the system, for what the user writes: on the phone that of any text without another. */
export const systemFace: string | undefined = undefined;
