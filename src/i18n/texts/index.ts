// Every file of texts. A new one is written here, and nowhere else; no key stands in two of them.
import { account } from "./account";
import { adCabinet } from "./adCabinet";
import { adCard } from "./adCard";
import { appSettings } from "./appSettings";
import { attachments } from "./attachments";
import { business } from "./business";
import { businessScreen } from "./businessScreen";
import { campaignWizard } from "./campaignWizard";
import { catalog } from "./catalog";
import { contactRequests } from "./contactRequests";
import { coupons } from "./coupons";
import { destination } from "./destination";
import { driveAds } from "./driveAds";
import { events } from "./events";
import { feed } from "./feed";
import { homeScreen } from "./homeScreen";
import { jobs } from "./jobs";
import { maneuvers } from "./maneuvers";
import { mapAndRoute } from "./mapAndRoute";
import { mapScreen } from "./mapScreen";
import { marketBrowse } from "./marketBrowse";
import { marketSell } from "./marketSell";
import { marketTerms } from "./marketTerms";
import { menuAndUpdate } from "./menuAndUpdate";
import { messages } from "./messages";
import { myProfile } from "./myProfile";
import { notifications } from "./notifications";
import { offlineMap } from "./offlineMap";
import { placeCard } from "./placeCard";
import { placeDetails } from "./placeDetails";
import { placeReviews } from "./placeReviews";
import { pointsAndInvites } from "./pointsAndInvites";
import { postComposer } from "./postComposer";
import { profileCards } from "./profileCards";
import { roadReports } from "./roadReports";
import { routes } from "./routes";
import type { TextTable } from "./rows";
import { savedSpots } from "./savedSpots";
import { settingsScreens } from "./settingsScreens";
import { sharedWords } from "./sharedWords";
import { sharing } from "./sharing";
import { sideMenu } from "./sideMenu";
import { signInAndPrivacy } from "./signInAndPrivacy";
import { spareTexts } from "./spareTexts";
import { till } from "./till";
import { trips } from "./trips";
import { tripsAndMedals } from "./tripsAndMedals";
import { usage } from "./usage";
import { voiceGuide } from "./voiceGuide";
import { welcomeAndHelp } from "./welcomeAndHelp";

/** A key is looked for in this order. What the first screen says stands first: the other files run later. */
export const texts = [
  () => homeScreen,
  () => mapScreen,
  () => mapAndRoute,
  () => sharedWords,
  () => menuAndUpdate,
  () => trips,
  () => roadReports,
  () => savedSpots,
  () => destination,
  () => catalog,
  () => messages,
  () => tripsAndMedals,

  () => account,
  () => adCabinet,
  () => adCard,
  () => appSettings,
  () => attachments,
  () => business,
  () => businessScreen,
  () => campaignWizard,
  () => contactRequests,
  () => coupons,
  () => driveAds,
  () => events,
  () => feed,
  () => jobs,
  () => maneuvers,
  () => marketBrowse,
  () => marketSell,
  () => marketTerms,
  () => myProfile,
  () => notifications,
  () => offlineMap,
  () => placeCard,
  () => placeDetails,
  () => placeReviews,
  () => pointsAndInvites,
  () => postComposer,
  () => profileCards,
  () => routes,
  () => settingsScreens,
  () => sharing,
  () => sideMenu,
  () => signInAndPrivacy,
  () => spareTexts,
  () => till,
  () => usage,
  () => voiceGuide,
  () => welcomeAndHelp,
] as const satisfies readonly TextTable[];
