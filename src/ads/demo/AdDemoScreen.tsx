// The page of one demo ad, as every driver near it sees it; its owner can end it here.
import { useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { labelOf } from "../../drive/categories";
import { plainMomentText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { fmtKm } from "../../i18n/numberTexts";
import { leadTo } from "../../map/leadTo";
import { useHandoff } from "../../navigation/ScreenSheet";
import { Btn, type Said, ScreenState, StatusLine, Txt, usePress } from "../../ui/kit";
import { FS, R, usePalette } from "../../ui/theme";
import { ResilientImage } from "../../ui/widgets/ResilientImage";
import type { DemoAd } from "../api";
import { demoAds, distM } from "../data/demoAds";
import { isOwnerAccount } from "../data/owner";
import { demoHandoff, removeDemo } from "../data/ownerDemo";
import { call, saveAt } from "../drive/cardActions";

/** So long the owner reads that it is gone. */
const READ_MS = 900;

/** Only who made it ends it. */
const errText = errorTexts({ forbidden: "sub_err" });

/**
 * The ad comes through demoHandoff, which openDemo fills before it tells its listeners. With
 * nothing handed over there is only the notice that the ad is gone.
 */
export function AdDemoScreen({ onDone }: { onDone: () => void }) {
  const ad = useHandoff(demoHandoff);
  return ad ? <Page ad={ad} onDone={onDone} /> : <ScreenState icon="ticket" text={t("ad_demo_gone")} />;
}

/**
 * Joins what kind of place it is and how far away, leaving out whichever is unknown. The distance
 * is compared with null because 0 m is a valid distance, while null means that no position is
 * known yet. At 1500 m, fmtKm gets 1.5.
 */
function aboutText({ sub, cat, lat, lon }: DemoAd): string {
  const awayM = distM({ lat, lon });
  return [sub || (cat && labelOf(cat)), awayM !== null && t("ad_demo_dist", { d: fmtKm(awayM / 1000) })]
    .filter(Boolean)
    .join(" · ");
}

/**
 * Draws the ad as it was handed over, so the page stays readable after the ad has left the list.
 * The live list decides only whether it still runs, and with that which buttons are offered.
 */
function Page({ ad, onDone }: { ad: DemoAd; onDone: () => void }) {
  const c = usePalette();
  const press = usePress();
  // Compares by campaign and not by object: each newly loaded list is made of new objects, even
  // for ads that were there before.
  const isGone = useSource(demoAds, (all) => !all.some((one) => one.c === ad.c));
  // Tells the owner's own removal from an ad that ended otherwise; only the latter shows the red
  // notice.
  const [isRemoved, setRemoved] = useState(false);
  // Leaves time to read the confirmation before the page closes. If the page goes away sooner, the
  // cleanup stops the timer, so that onDone is not called a second time by it.
  useEffect(() => {
    if (!isRemoved) return;
    const timer = setTimeout(onDone, READ_MS);
    return () => clearTimeout(timer);
  }, [isRemoved, onDone]);

  const { lat, lon, title, adv, text, img, phone, ends } = ad;
  // The destination and the saved place are named after the advertiser first, whereas the heading
  // below prefers the title.
  const name = adv || title || "";
  const isOwner = isOwnerAccount();
  const about = aboutText(ad);
  // The page closes at once and does not wait for the guidance to begin.
  const lead = () => {
    void leadTo({ lat, lon, name }, "ad", "adDemo.lead");
    onDone();
  };
  const save = async (): Promise<Said> =>
    (await saveAt({ lat, lon, name }))
      ? { text: t("ad_demo_faved"), tone: "accent" }
      : { text: t("fav_save_failed"), tone: "danger" };
  // A refusal is put into words and leaves the page open for another try. Only success sets
  // isRemoved, which starts the closing timer above. removeDemo has refreshed the list by the time
  // it succeeds, so the route and removal buttons go by isGone.
  const remove = async (): Promise<Said> => {
    const refusal = await removeDemo(ad.c);
    if (refusal) return { text: errText(refusal), tone: "danger" };
    setRemoved(true);
    return { text: t("ad_demo_offed"), tone: "accent" };
  };
  // Saving and calling stay possible after the ad has ended, since the place itself is still there
  // to be used; the way to it as an ad and its removal are not.
  return (
    <>
      {img && <ResilientImage uri={img} resizeMode="cover" style={styles.picture} />}
      <Txt size={FS.cap} weight="700" color={c.accent}>
        {t("ad_mark")}
      </Txt>
      <Txt size={FS.xl} weight="800" testID="addemo-title">
        {title || name}
      </Txt>
      {title && adv && adv !== title && <Txt weight="600">{adv}</Txt>}
      {about !== "" && <Txt dim>{about}</Txt>}
      {text && <Txt>{text}</Txt>}
      {isGone && !isRemoved && (
        <Txt weight="700" color={c.danger} testID="addemo-gone">
          {t("ad_demo_gone")}
        </Txt>
      )}
      <StatusLine {...press.said} testID="addemo-said" />
      {!isGone && (
        <Btn
          block
          lg
          variant="primary"
          icon="route"
          title={t("ad_demo_via")}
          onPress={lead}
          testID="addemo-via"
        />
      )}
      <Btn
        block
        icon="star"
        title={t("ad_demo_fav")}
        disabled={press.isBusy}
        onPress={() => void press.run(save)}
        testID="addemo-save"
      />
      {phone && (
        <Btn
          block
          title={`${t("ad_call")}  ${phone}`}
          onPress={() => void call(phone)}
          testID="addemo-call"
        />
      )}
      <Btn block variant="ghost" title={t("close")} onPress={onDone} testID="addemo-close" />
      {isOwner && !isGone && (
        <Btn
          block
          variant="danger"
          title={t("ad_demo_off")}
          disabled={press.isBusy}
          onPress={() => void press.run(remove)}
          testID="addemo-off"
        />
      )}
      {isOwner && ends !== undefined && (
        <Txt size={FS.sm} dim center>
          {t("ad_demo_until", { d: plainMomentText(ends) })}
        </Txt>
      )}
      <Txt size={FS.cap} dim center>
        {t("ad_demo_mark")}
      </Txt>
    </>
  );
}

const styles = StyleSheet.create({ picture: { width: "100%", height: 200, borderRadius: R.md } });
