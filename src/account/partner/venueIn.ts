/** The id of the venue that a scanned code names: `?poi=…`, or a path with `poi/…`. Null for any other code. */
export const venueIn = (text: string): string | null =>
  /[?&]poi=([^&]+)/.exec(text)?.[1] ?? /poi\/([^/?]+)/.exec(text)?.[1] ?? null;
