/** Whether a person sees nothing in it: line breaks, and marks that only steer the writing, are nothing. */
export const isBlank = (text: string): boolean => text.replace(/[\s\p{Cf}]/gu, "") === "";
