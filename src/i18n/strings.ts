// The base table: the voice guide, trips, navigation, the map, places, settings and the account.
import { LANGS } from "../core/language";
import { adCard } from "./texts/adCard";
import { attachments } from "./texts/attachments";
import { destination } from "./texts/destination";
import { maneuvers } from "./texts/maneuvers";
import { mapScreen } from "./texts/mapScreen";
import { menuAndUpdate } from "./texts/menuAndUpdate";
import { myProfile } from "./texts/myProfile";
import { placeCard } from "./texts/placeCard";
import { placeDetails } from "./texts/placeDetails";
import { placeReviews } from "./texts/placeReviews";
import { pointsAndInvites } from "./texts/pointsAndInvites";
import { roadReports } from "./texts/roadReports";
import { routes } from "./texts/routes";
import { type TextTable, table } from "./texts/rows";
import { savedSpots } from "./texts/savedSpots";
import { settingsScreens } from "./texts/settingsScreens";
import { sharedWords } from "./texts/sharedWords";
import { signInAndPrivacy } from "./texts/signInAndPrivacy";
import { spareTexts } from "./texts/spareTexts";
import { trips } from "./texts/trips";
import { usage } from "./texts/usage";
import { voiceGuide } from "./texts/voiceGuide";
import { welcomeAndHelp } from "./texts/welcomeAndHelp";

/**
 * Each entry is a function, so an imported object is read when its entry is called, not while this
 * list is built. `satisfies` checks the entries against TextTable, and `as const` keeps the exact
 * tuple type, so the keys of each file stay in the list's type.
 */
export const baseTexts = [
  () => adCard,
  () => attachments,
  () => destination,
  () => maneuvers,
  () => mapScreen,
  () => menuAndUpdate,
  () => myProfile,
  () => placeCard,
  () => placeDetails,
  () => placeReviews,
  () => pointsAndInvites,
  () => roadReports,
  () => routes,
  () => savedSpots,
  () => settingsScreens,
  () => sharedWords,
  () => signInAndPrivacy,
  () => spareTexts,
  () => trips,
  () => usage,
  () => voiceGuide,
  () => welcomeAndHelp,
] as const satisfies readonly TextTable[];

/**
 * The language codes come from the shared LANGS, not from a list written here. Rows differ in the
 * languages they hold: in adCard, ad_mark has ru, en, th, hy and az, but sponsor_open stops at ru,
 * en and th.
 */
export const L = table(baseTexts, LANGS);
