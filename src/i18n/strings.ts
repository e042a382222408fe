// The base table: the voice guide, trips, navigation, the map, places, settings and the account.
import { LANGS } from "../core/language";
import { adCard } from "./texts/base/adCard";
import { attachments } from "./texts/base/attachments";
import { destination } from "./texts/base/destination";
import { maneuvers } from "./texts/base/maneuvers";
import { mapScreen } from "./texts/base/mapScreen";
import { menuAndUpdate } from "./texts/base/menuAndUpdate";
import { myProfile } from "./texts/base/myProfile";
import { placeCard } from "./texts/base/placeCard";
import { placeDetails } from "./texts/base/placeDetails";
import { placeReviews } from "./texts/base/placeReviews";
import { pointsAndInvites } from "./texts/base/pointsAndInvites";
import { roadReports } from "./texts/base/roadReports";
import { routes } from "./texts/base/routes";
import { savedSpots } from "./texts/base/savedSpots";
import { settingsScreens } from "./texts/base/settingsScreens";
import { sharedWords } from "./texts/base/sharedWords";
import { signInAndPrivacy } from "./texts/base/signInAndPrivacy";
import { spareTexts } from "./texts/base/spareTexts";
import { trips } from "./texts/base/trips";
import { usage } from "./texts/base/usage";
import { voiceGuide } from "./texts/base/voiceGuide";
import { welcomeAndHelp } from "./texts/base/welcomeAndHelp";
import { type TextRows, table } from "./texts/rows";

export const baseTexts: readonly TextRows[] = [
  adCard,
  attachments,
  destination,
  maneuvers,
  mapScreen,
  menuAndUpdate,
  myProfile,
  placeCard,
  placeDetails,
  placeReviews,
  pointsAndInvites,
  roadReports,
  routes,
  savedSpots,
  settingsScreens,
  sharedWords,
  signInAndPrivacy,
  spareTexts,
  trips,
  usage,
  voiceGuide,
  welcomeAndHelp,
];

export const L = table(baseTexts, LANGS);
