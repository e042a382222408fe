// Where features that know each other in a circle are joined: what they need of one another is handed
// in here, in every script context, before the first position comes.
import { setOthers } from "../account/session";
import { coupons } from "../ads/coupons/wallet";
import { mark } from "../ads/data/highlightStats";
import * as demoAds from "../ads/demo/start";
import * as driveAds from "../ads/drive/driveAds";
import { refresh as refreshTill } from "../ads/till/access";
import { caught } from "../core/navlog/record";
import { setReceivers } from "../drive/trip/receivers";
import { beginAnew, forgetTraces, isStarting, isTracking } from "../drive/trip/trip";
import * as guide from "../guide/narrator";
import { forgetStories } from "../guide/saidStories";
import { cacheCorridor } from "../map/offline/corridor";
import { closePastTrip } from "../map/pastTrip";
import { onFix } from "../nav/guidance/onFix";
import { currentLimit } from "../nav/guidance/speedLimit";
import { setPartners } from "../nav/partners";
import { load } from "../nav/reports/roadReports";
import { evalAnnounce } from "../nav/reports/warnings";
import { clearDest } from "../nav/route/destination";
import { resume } from "../nav/route/storedPlan";
import { clearHomes, clearRecents } from "../nav/saved/homework";
import { loadFavs } from "../places/data/savedSpots";
import { forget as forgetPhotos } from "../social/feed/photos";
import { dropUnsent } from "../social/messages/outbox";

export function wire(): void {
  guide.followVoice();
  guide.letAdsTakePoints(driveAds.onPoi);
  setOthers({
    isTracking,
    async forgetPerson() {
      await Promise.all([forgetPhotos(), clearRecents(), forgetStories()]);
      // Who is on the way gets there, whatever becomes of the account.
      if (!(await isTracking())) await clearDest();
    },
    dropUnsent,
    forgetHomes: clearHomes,
    async forgetTraces(withKm) {
      closePastTrip();
      await forgetTraces(withKm);
    },
    beginTripAnew: beginAnew,
    refresh() {
      void coupons.load();
      void refreshTill(true);
      void loadFavs();
    },
  });
  setPartners({
    markHighlight: (poiId, what) => mark(poiId, what),
    offerAd: (trigger) => void driveAds.tryShow(trigger).catch(caught("route.destProgress.arriveAd")),
    keepMapAlong: (points) => void cacheCorridor(points),
  });
  // Told in this order.
  setReceivers({
    guide: {
      ...guide,
      // The guide begins with a trip that starts here, and does not go on as with one that it finds under way.
      resume: async () => {
        if (!isStarting()) await guide.resume();
      },
    },
    navigation: { resume, onFix, currentLimit },
    reports: { load, evalAnnounce },
    ads: driveAds,
    demoAds,
  });
}
