// A sight with its story: written by hand, to be read aloud to someone who is driving past. Sentences
// are short, numbers are words, and no title repeats the name of its town or district, or the guide
// would take the story for one about the area itself.

import type { Pt } from "../plane.ts";

export type Tale = {
  key: string;
  cat: string;
  /** About where, in kilometres on the plan. */
  near: Pt;
  /** What kind of spot to look for around there. */
  snap: "shore" | "peak" | "stream" | "slope" | "here" | "town";
  /** Russian, English and Thai, parted by "|". */
  name: string;
  note: string;
  ru: string;
  en: string;
  th: string;
};
