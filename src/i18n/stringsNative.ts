// The newer table, asked first: the shell, places, events, the feed, messages, the market, the ad
// cabinet, coupons, the till, the profile and business.
import { account } from "./texts/account";
import { adCabinet } from "./texts/adCabinet";
import { appSettings } from "./texts/appSettings";
import { business } from "./texts/business";
import { businessScreen } from "./texts/businessScreen";
import { campaignWizard } from "./texts/campaignWizard";
import { catalog } from "./texts/catalog";
import { contactRequests } from "./texts/contactRequests";
import { coupons } from "./texts/coupons";
import { driveAds } from "./texts/driveAds";
import { events } from "./texts/events";
import { feed } from "./texts/feed";
import { homeScreen } from "./texts/homeScreen";
import { jobs } from "./texts/jobs";
import { mapAndRoute } from "./texts/mapAndRoute";
import { marketBrowse } from "./texts/marketBrowse";
import { marketSell } from "./texts/marketSell";
import { marketTerms } from "./texts/marketTerms";
import { messages } from "./texts/messages";
import { notifications } from "./texts/notifications";
import { offlineMap } from "./texts/offlineMap";
import { postComposer } from "./texts/postComposer";
import { profileCards } from "./texts/profileCards";
import { type TextTable, table } from "./texts/rows";
import { sharing } from "./texts/sharing";
import { sideMenu } from "./texts/sideMenu";
import { till } from "./texts/till";
import { tripsAndMedals } from "./texts/tripsAndMedals";

/**
 * A new file of texts has to be imported and added here before NATIVE is built from it. The prefix
 * of a key does not tell which entry holds it: biz_title is in business, but biz_type is in
 * businessScreen, so search both before adding a biz_ key.
 */
export const nativeTexts = [
  () => account,
  () => adCabinet,
  () => appSettings,
  () => business,
  () => businessScreen,
  () => campaignWizard,
  () => catalog,
  () => contactRequests,
  () => coupons,
  () => driveAds,
  () => events,
  () => feed,
  () => homeScreen,
  () => jobs,
  () => mapAndRoute,
  () => marketBrowse,
  () => marketSell,
  () => marketTerms,
  () => messages,
  () => notifications,
  () => offlineMap,
  () => postComposer,
  () => profileCards,
  () => sharing,
  () => sideMenu,
  () => till,
  () => tripsAndMedals,
] as const satisfies readonly TextTable[];

/**
 * The three codes are written out here, while the base table takes LANGS. A row may hold more than
 * these: biz_title in business also has hy and az, which are outside the languages named here,
 * whereas rec_title has just these three.
 */
export const NATIVE = table(nativeTexts, ["ru", "en", "th"]);
