// Whether the story that the server offers is worth telling here.
import { isBehind } from "../core/here/geo";
import type { NearbyReply } from "./api";
import type { Admin } from "./areas";
import { hasRecentStory, sightNameKey, storyNorm } from "./saidStories";

const STORY_RADIUS_M = 2500;
/** Shorter names are found in too many others. */
const AREA_NAME_CHARS = 4;

export interface Story extends NonNullable<NearbyReply["story"]> {
  title: string;
  text: string;
}

export const storyKey = (title: string): string => `wiki:${title.trim().toLowerCase()}`;
export const storyKeys = (title: string): string[] => [storyKey(title), `wiki:${title}`, sightNameKey(title)];

/** The area itself was told when the driver came into it. */
function isAboutArea(title: string, { locality, district, province }: Admin): boolean {
  const story = storyNorm(title);
  const isLong = (name: string) => name.length >= AREA_NAME_CHARS;
  const areas = [locality, district, province].map((name) => storyNorm(name ?? "")).filter(isLong);
  return isLong(story) && areas.some((area) => area.includes(story) || story.includes(area));
}

export const isDueStory = ({ title, m = 0, bearing }: Story, admin: Admin, heading: number | null): boolean =>
  !storyKeys(title).some(hasRecentStory) &&
  m <= STORY_RADIUS_M &&
  !isBehind(bearing, heading) &&
  !isAboutArea(title, admin);
