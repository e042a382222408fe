/** What is worth seeing. Each is told once a month. */
const SIGHT_CATS: ReadonlySet<string | null | undefined> = new Set([
  "national_park",
  "waterfall",
  "viewpoint",
  "cave",
  "hot_spring",
  "beach",
  "museum",
  "attraction",
  "historic",
  "temple",
  "mosque",
  "church",
  "park",
]);

export const isSightCat = (category: string | null | undefined): boolean => SIGHT_CATS.has(category);
