// The colour of each category of points, and the categories that tags of open map data belong to.

const CATEGORIES_BY_COLOR: Readonly<Record<string, string>> = {
  "#d98200": "fuel post",
  "#e5534b": "food",
  "#8b5a2b": "coffee",
  "#bf3989": "bars beauty",
  "#1f6feb": "toilets coworking education community profile",
  "#8957e5": "hotel business business_center office",
  "#2ea043": "money conference_hall park national_park charging",
  "#3fb950": "pharmacy",
  "#f85149": "health",
  "#d29922": "temple mosque church attraction",
  "#2f81f7": "beach police",
  "#58a6ff": "viewpoint",
  "#db6d28": "market shop_food mall shop",
  "#6e7681": "parking industry",
  "#9e6a03": "car_service",
  "#f0883e": "checkpoint",
  "#a371f7": "museum",
  "#8a6d3b": "historic",
  "#1f9ec4": "waterfall",
  "#7d8590": "cave",
  "#cf222e": "clothes",
  "#0969da": "car_wash transport laundry",
  "#57606a": "government residence",
  "#1a7f37": "sport",
  "#9a6700": "pet",
};

/**
 * Tags are looked up one step deep, so a category on the left must not stand as a word under a
 * different one: its points would be drawn as that other category.
 */
const TAGS_BY_CATEGORY: Readonly<Record<string, string>> = {
  shop_food: "convenience supermarket groceries grocery",
  coffee: "cafe",
  food: "restaurant fast_food",
  money: "atm bank",
  health: "hospital clinic dentist doctors",
  fuel: "gas_station",
  education: "school college university kindergarten",
  hotel: "hotel hostel guest_house resort motel apartment",
  residence: "apartments residential",
  industry: "works factory",
  bars: "bar pub nightclub",
  park: "garden camp_site picnic_site",
  national_park: "nature_reserve",
  waterfall: "hot_spring",
  shop: "electronics hardware",
  beauty: "hairdresser massage spa",
  attraction: "fun cinema theatre",
  business: "travel",
};

/**
 * Turns a table inside out: "fuel post" under "#d98200" becomes fuel to "#d98200" and post to
 * "#d98200". Words are parted by exactly one space, and a word listed twice keeps its last group.
 * Being a Map, the result finds nothing for a word like "constructor", which a plain object would
 * inherit.
 */
const byWord = (groups: Readonly<Record<string, string>>): ReadonlyMap<string, string> =>
  new Map(Object.entries(groups).flatMap(([to, words]) => words.split(" ").map((word) => [word, to])));

const COLOR = byWord(CATEGORIES_BY_COLOR);
const ALIAS = byWord(TAGS_BY_CATEGORY);

const NO_COLOR = "#8b949e";

/** The category that draws a point: its own, or the one that its tag belongs to. */
export const drawnAs = (cat: string): string => ALIAS.get(cat) ?? cat;
/**
 * The tag "cafe" is drawn as coffee and so gets "#8b5a2b"; a category that neither table knows
 * gets NO_COLOR.
 */
export const catColor = (cat: string): string => COLOR.get(drawnAs(cat)) ?? COLOR.get(cat) ?? NO_COLOR;
