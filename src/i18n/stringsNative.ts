// The newer table, asked first: the shell, places, events, the feed, messages, the market, the ad
// cabinet, coupons, the till, the profile and business.
import { account } from "./texts/native/account";
import { adCabinet } from "./texts/native/adCabinet";
import { appSettings } from "./texts/native/appSettings";
import { business } from "./texts/native/business";
import { campaignWizard } from "./texts/native/campaignWizard";
import { catalog } from "./texts/native/catalog";
import { contactRequests } from "./texts/native/contactRequests";
import { coupons } from "./texts/native/coupons";
import { driveAds } from "./texts/native/driveAds";
import { events } from "./texts/native/events";
import { feed } from "./texts/native/feed";
import { homeScreen } from "./texts/native/homeScreen";
import { mapAndRoute } from "./texts/native/mapAndRoute";
import { marketBrowse } from "./texts/native/marketBrowse";
import { marketSell } from "./texts/native/marketSell";
import { marketTerms } from "./texts/native/marketTerms";
import { messages } from "./texts/native/messages";
import { notifications } from "./texts/native/notifications";
import { offlineMap } from "./texts/native/offlineMap";
import { postComposer } from "./texts/native/postComposer";
import { profileCards } from "./texts/native/profileCards";
import { sharing } from "./texts/native/sharing";
import { sideMenu } from "./texts/native/sideMenu";
import { till } from "./texts/native/till";
import { tripsAndMedals } from "./texts/native/tripsAndMedals";
import { type TextRows, table } from "./texts/rows";

export const nativeTexts: readonly TextRows[] = [
  account,
  adCabinet,
  appSettings,
  business,
  campaignWizard,
  catalog,
  contactRequests,
  coupons,
  driveAds,
  events,
  feed,
  homeScreen,
  mapAndRoute,
  marketBrowse,
  marketSell,
  marketTerms,
  messages,
  notifications,
  offlineMap,
  postComposer,
  profileCards,
  sharing,
  sideMenu,
  till,
  tripsAndMedals,
];

export const NATIVE = table(nativeTexts, ["ru", "en", "th"]);
