// Every screen that lies over the map, by its id: what it shows, what it is called, and what makes it begin
// afresh. Names of components stand in functions only: a module runs when its screen first opens.
import type { ReactNode } from "react";
import { SubAccountsScreen } from "../account/faces/SubAccountsScreen";
import { InviteScreen } from "../account/invite/InviteScreen";
import { PartnerScreen } from "../account/partner/PartnerScreen";
import { PrivacyScreen } from "../account/privacy/PrivacyScreen";
import { LoginScreen } from "../account/signIn/LoginScreen";
import { StandingScreen } from "../account/standing/StandingScreen";
import { AdCabinetEdit } from "../ads/cabinet/AdCabinetEdit";
import { AdCabinetReport } from "../ads/cabinet/AdCabinetReport";
import { AdCabinetScreen } from "../ads/cabinet/AdCabinetScreen";
import { campaignBy, editHandoff } from "../ads/cabinet/campaigns";
import { CouponQrScreen } from "../ads/coupons/CouponQrScreen";
import { CouponsScreen } from "../ads/coupons/CouponsScreen";
import { AdDemoScreen } from "../ads/demo/AdDemoScreen";
import { CashierInviteScreen } from "../ads/till/CashierInviteScreen";
import { CashierScreen } from "../ads/till/CashierScreen";
import { RecruiterInviteScreen } from "../business/invite/RecruiterInviteScreen";
import { BusinessCard } from "../business/jobs/BusinessCard";
import { SpecialistsScreen } from "../business/jobs/SpecialistsScreen";
import { VacanciesScreen } from "../business/jobs/VacanciesScreen";
import { BusinessScreen } from "../business/profile/BusinessScreen";
import { ResumeScreen } from "../business/resume/ResumeScreen";
import { caught } from "../core/navlog/record";
import { useSource } from "../core/screens/useSource";
import type { Readable } from "../core/state/state";
import * as account from "../core/who/account";
import { TripsScreen } from "../drive/trip/TripsScreen";
import { t } from "../i18n/engine";
import { CatsAllScreen } from "../map/chips/CatsAllScreen";
import { OfflineScreen } from "../map/offline/OfflineScreen";
import { MapCfgScreen } from "../map/settings/MapCfgScreen";
import { MarketScreen } from "../market/browse/MarketScreen";
import { MarketCard } from "../market/card/MarketCard";
import { MarketMine } from "../market/mine/MarketMine";
import { MarketSell } from "../market/sell/MarketSell";
import {
  type Filling,
  followsHandoff,
  listingHandoff,
  personHandoff,
  sellHandoff,
  senderHandoff,
  threadHandoff,
} from "../navigation/handoff";
import { MENU } from "../navigation/menu";
import type { ScreenId } from "../navigation/screens";
import { PlaceScreen } from "../places/card/PlaceScreen";
import { type BusinessSheetProps, CatalogScreen } from "../places/catalog/CatalogScreen";
import { eventHandoff } from "../places/events/data/opened";
import { EventInvite } from "../places/events/EventInvite";
import { EventPage } from "../places/events/EventPage";
import { EventsScreen } from "../places/events/EventsScreen";
import { FavoritesScreen } from "../places/saved/FavoritesScreen";
import { ProfileScreen } from "../profile/ProfileScreen";
import { AppearanceScreen } from "../settings/appearance/AppearanceScreen";
import { appearanceTitle } from "../settings/appearance/texts";
import { ConfigScreen } from "../settings/general/ConfigScreen";
import { FeedbackScreen } from "../settings/help/FeedbackScreen";
import { SourcesScreen } from "../settings/help/SourcesScreen";
import { WhatsNewScreen } from "../settings/help/WhatsNewScreen";
import { PresetsScreen } from "../settings/presets/PresetsScreen";
import { AnalyticsScreen } from "../settings/usage/AnalyticsScreen";
import { ListenScreen } from "../settings/voice/ListenScreen";
import { VoiceScreen } from "../settings/voice/VoiceScreen";
import { WorkflowScreen } from "../settings/voice/WorkflowScreen";
import { SocialPost } from "../social/compose/SocialPost";
import { FeedScreen } from "../social/feed/FeedScreen";
import { SocialBlocked, SocialFollows } from "../social/feed/PeopleLists";
import { SocialComments } from "../social/feed/SocialComments";
import { SocialPerson } from "../social/feed/SocialPerson";
import { DmInbox } from "../social/messages/DmInbox";
import { DmThread } from "../social/messages/DmThread";
import { SenderProfileScreen } from "../social/requests/SenderProfileScreen";
import type { SheetProps } from "../ui/kit";
import * as appearance from "./root/appearance";
import * as selfUpdate from "./update/selfUpdate";

/** What the app gives a screen, and what a screen tells the app. The functions stay the same ones. */
export interface ScreenHost {
  /**
   * Given as onDone to screens that end by themselves, such as catsall and addemo.
   */
  close(): void;
  /**
   * Given as onDone instead of close by tripsbox, favlist and place.
   */
  closeAll(): void;
  /** Something changed that the whole app shows: colours, voice, language, account or profile. */
  onChanged(): Promise<void>;
  /**
   * Reaches ConfigScreen alone, by way of AppSettings.
   */
  onShowIntro(): void;
  /** A bar under the sheet's body; null takes it away. */
  onFooter(footer: ReactNode): void;
  /** What pulling the sheet down does. */
  onRefreshCtl(control: { refreshing: boolean; onRefresh: () => void }): void;
}

/**
 * One row of the table. Only draw is required: without title the menu's words are used, and
 * without begins no change of a source discards the screen.
 */
interface Screen {
  /**
   * Called as a plain function and not as a component, so it must use no hooks itself. A screen
   * that needs one gets a small component of its own, as AppSettings, MapSettings and Appearance
   * below.
   */
  draw: (host: ScreenHost) => ReactNode;
  /** Missing: that of the menu. It hears what the screen was opened with. */
  title?: (opened: Filling | null) => string;
  /** A change of one of these discards what the screen shows, as another hand-off does. */
  begins?: readonly Readable<number>[];
  /**
   * Known before the screen draws anything, unlike the footer, which a screen hands over through
   * the host while it runs.
   */
  sheet?: Pick<SheetProps, "fills" | "onRefresh">;
}

/** A screen that shows what belongs to an account, and has no button that sends a guest to sign in. */
const ofAccount = [account];

/**
 * The Record type demands a row for each ScreenId, so a new id does not compile until it has one
 * here. Titles are functions because t has to run when the title is asked for: called while this
 * table is built, it would fix the words in the language of that moment. What a row reads at once,
 * such as ofAccount, must stand above the table; businessCard may stand below, as it is read only
 * inside draw.
 */
export const SCREENS: Readonly<Record<ScreenId, Screen>> = {
  catsall: { draw: (host) => <CatsAllScreen onDone={host.close} />, title: () => t("chip_all") },
  config: { draw: (host) => <AppSettings host={host} />, title: () => t("drw_app") },
  appearance: { draw: (host) => <Appearance host={host} />, title: () => appearanceTitle() },
  whatsnew: { draw: () => <WhatsNewScreen /> },
  sources: { draw: () => <SourcesScreen /> },
  settings: { draw: () => <ListenScreen /> },
  presets: { draw: () => <PresetsScreen /> },
  workflow: { draw: () => <WorkflowScreen /> },
  voice: { draw: () => <VoiceScreen /> },
  feedback: { draw: () => <FeedbackScreen />, begins: ofAccount },
  privacybox: { draw: () => <PrivacyScreen />, begins: ofAccount },
  standingbox: { draw: () => <StandingScreen />, begins: ofAccount },
  analytics: { draw: () => <AnalyticsScreen />, begins: ofAccount },
  tripsbox: {
    draw: (host) => <TripsScreen onDone={host.closeAll} />,
    begins: ofAccount,
    sheet: { fills: true },
  },
  favlist: {
    draw: (host) => <FavoritesScreen onDone={host.closeAll} />,
    begins: ofAccount,
    sheet: { fills: true },
  },
  catalog: { draw: () => <CatalogScreen drawBusiness={businessCard} />, sheet: { fills: true } },
  webcams: { draw: () => <CatalogScreen mode="webcams" />, sheet: { fills: true } },
  businesses: {
    // The same component as catalog and webcams, told apart by mode. This row and catalog also
    // hand over how a business is drawn; webcams does without.
    draw: () => <CatalogScreen mode="businesses" drawBusiness={businessCard} />,
    sheet: { fills: true },
  },
  vacancies: { draw: () => <VacanciesScreen />, begins: ofAccount, sheet: { fills: true } },
  events: { draw: () => <EventsScreen />, sheet: { fills: true } },
  eventpage: {
    draw: () => <EventPage />,
    // With || an empty title falls back to the general words too, which ?? would let through as a
    // blank heading. The cards of the market, the campaign editor and the message thread do the
    // same.
    title: (opened) => eventHandoff.valueIn(opened)?.title || t("ev_title"),
  },
  eventinvite: {
    draw: () => <EventInvite />,
    title: () => t("ev_inv_title"),
    begins: ofAccount,
    sheet: { fills: true },
  },
  specialists: { draw: () => <SpecialistsScreen />, begins: ofAccount, sheet: { fills: true } },
  profilebox: { draw: () => <ProfileScreen />, begins: ofAccount },
  subaccounts: { draw: () => <SubAccountsScreen />, title: () => t("drw_faces"), begins: ofAccount },
  dm: { draw: () => <DmInbox />, begins: ofAccount, sheet: { fills: true } },
  socialpost: {
    // The footer goes through the host because the bar lies under the sheet's body, outside what
    // this screen draws itself. The rows businessbox and place hand it on likewise.
    draw: (host) => <SocialPost onFooter={host.onFooter} />,
    title: () => t("sf_compose_title"),
    begins: ofAccount,
  },
  feed: { draw: () => <FeedScreen />, begins: ofAccount, sheet: { fills: true } },
  socialperson: {
    draw: () => <SocialPerson />,
    begins: ofAccount,
    sheet: { fills: true },
    title(opened) {
      const person = personHandoff.valueIn(opened);
      return person ? `@${person}` : t("sf_title");
    },
  },
  socialfollows: {
    draw: () => <SocialFollows />,
    sheet: { fills: true },
    // Everything but "followers" counts as following, also a screen opened with no hand-off.
    title: (opened) => t(followsHandoff.valueIn(opened) === "followers" ? "sf_followers" : "sf_following"),
    begins: ofAccount,
  },
  socialblocked: {
    draw: () => <SocialBlocked />,
    title: () => t("sf_blocked_title"),
    begins: ofAccount,
    sheet: { fills: true },
  },
  socialcomments: {
    draw: () => <SocialComments />,
    title: () => t("sc_title"),
    begins: ofAccount,
    sheet: { fills: true },
  },
  market: { draw: () => <MarketScreen />, sheet: { fills: true } },
  adcab: {
    draw: () => <AdCabinetScreen />,
    title: () => t("adc_title"),
    begins: ofAccount,
    sheet: { fills: true },
  },
  adcabedit: {
    draw: () => <AdCabinetEdit />,
    // The hand-off only points to the campaign, and campaignBy looks it up at each call. If it
    // finds none, or one with an empty name, the general title stands in.
    title: (opened) => campaignBy(editHandoff.valueIn(opened))?.name || t("adc_page_edit"),
    begins: ofAccount,
  },
  adcabstats: { draw: () => <AdCabinetReport />, title: () => t("adc_page_report"), begins: ofAccount },
  marketmine: { draw: () => <MarketMine />, title: () => t("mk_mine_page"), sheet: { fills: true } },
  marketsell: {
    draw: () => <MarketSell />,
    // A hand-off with a value means that an existing listing is being edited; without one the same
    // form starts a new sale.
    title: (opened) => t(sellHandoff.valueIn(opened) ? "mk_edit_title" : "mk_sell"),
    begins: ofAccount,
  },
  marketcard: {
    draw: () => <MarketCard />,
    title: (opened) => listingHandoff.valueIn(opened)?.title || t("mk_title"),
  },
  dmthread: {
    draw: () => <DmThread />,
    title: (opened) => threadHandoff.valueIn(opened)?.title || t("dm_title"),
    begins: ofAccount,
    sheet: { fills: true },
  },
  cashier: { draw: () => <CashierScreen />, title: () => t("cash_title"), begins: ofAccount },
  cashierinvite: { draw: () => <CashierInviteScreen />, title: () => t("cashinv_title") },
  recruiterinvite: { draw: () => <RecruiterInviteScreen />, title: () => t("recinv_title") },
  businessbox: { draw: (host) => <BusinessScreen onFooter={host.onFooter} />, begins: ofAccount },
  partnerbox: { draw: () => <PartnerScreen />, begins: ofAccount },
  resumebox: { draw: () => <ResumeScreen />, begins: ofAccount, sheet: { fills: true } },
  login: { draw: () => <LoginScreen /> },
  mapcfg: { draw: (host) => <MapSettings host={host} /> },
  offline: { draw: () => <OfflineScreen /> },
  invite: { draw: () => <InviteScreen />, begins: ofAccount },
  addemo: { draw: (host) => <AdDemoScreen onDone={host.close} />, title: () => t("ad_demo_title") },
  coupons: { draw: () => <CouponsScreen />, begins: ofAccount, sheet: { fills: true } },
  couponqr: { draw: () => <CouponQrScreen />, title: () => t("cpn_title"), begins: ofAccount },
  hssender: {
    draw: () => <SenderProfileScreen />,
    title(opened) {
      // Three titles come out of this: one for a candidate, one for a peer, and the sender's for
      // any other kind, also when nothing was handed over.
      const kind = senderHandoff.valueIn(opened)?.kind;
      if (kind === "candidate") return t("hs_cand_title");
      return t(kind === "peer" ? "hs_peer_title" : "hs_sender_title");
    },
    begins: ofAccount,
  },
  place: {
    draw: (host) => <PlaceScreen onDone={host.closeAll} onFooter={host.onFooter} />,
    title: () => t("place_open"),
  },
};

/**
 * A component of its own, so that useSource has somewhere to live: draw in the table is a plain
 * function. The colours come from the appearance source and not from the host, which only hears of
 * changes.
 */
function AppSettings({ host }: { host: ScreenHost }) {
  const { dark, palette } = useSource(appearance);
  // The whole selfUpdate module is passed as the object that handles updates. Where SELF_UPDATE is
  // falsy the screen gets undefined and has to do without.
  return (
    <ConfigScreen
      dark={dark}
      palette={palette}
      onChanged={host.onChanged}
      onShowIntro={host.onShowIntro}
      updates={selfUpdate.SELF_UPDATE ? selfUpdate : undefined}
    />
  );
}

/**
 * Needed for the same reason as AppSettings: the hook must run inside a component.
 */
function MapSettings({ host }: { host: ScreenHost }) {
  const { dark, palette } = useSource(appearance);
  return <MapCfgScreen dark={dark} palette={palette} onChanged={host.onChanged} />;
}

/**
 * Stands at module level so that the catalogue receives the same function at each draw; written
 * inline in the rows, it would be a new prop every time.
 */
const businessCard = (props: BusinessSheetProps) => <BusinessCard {...props} />;

/**
 * Picks dark alone out of the appearance, as this screen is given no palette from here.
 */
const Appearance = ({ host }: { host: ScreenHost }) => (
  <AppearanceScreen dark={useSource(appearance, (look) => look.dark)} onChanged={host.onChanged} />
);

/**
 * Undefined for a screen that the menu does not list, so whoever calls it has to allow for that.
 */
const inMenu = (id: ScreenId) => MENU.find((section) => section.id === id);

/** The title of a screen's sheet now. */
export function titleFor(id: ScreenId, opened: Filling | null): string {
  // Title functions read hand-offs and look things up, and may throw. A sheet with a general title
  // is better than none, so the error is recorded and goes no further.
  try {
    // Asks the row first, then the menu, then takes the settings title. For whatsnew, which has no
    // title of its own, the menu's key decides; for couponqr the menu is never asked. Because of
    // ??, an empty string from a row would be kept, so rows that may meet one guard against it
    // themselves with ||.
    return SCREENS[id]?.title?.(opened) ?? t(inMenu(id)?.titleKey ?? "settings_title");
  } catch (error) {
    caught("screens.title")(error);
    return t("settings_title");
  }
}

/**
 * Errors thrown by draw go on to the caller here, unlike in titleFor. The components inside run
 * later, when React renders the element that this gives back.
 */
export const drawScreen = (id: ScreenId, host: ScreenHost): ReactNode => SCREENS[id].draw(host);
