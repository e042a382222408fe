// What a driver can say of an ad: hide it, ask why it shows, report it.
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { type TextKey, t } from "../../i18n/engine";
import { Btn, type Said, StatusLine, Txt, usePress } from "../../ui/kit";
import { FS, SP, TAP } from "../../ui/theme";
import { adReport, type DriveAd } from "../api";
import { whyThis } from "./cardTexts";
import { dismiss, hide } from "./driveAds";

/**
 * Main leads to why or report, and report to reported once the server has taken the report. The
 * caller holds the current page; the menu can only ask for another through onPage.
 */
export type MenuPage = "main" | "why" | "report" | "reported";

/**
 * Each reason goes to the server as it stands and is also the tail of a text key: "too_often" is
 * shown as ad_report_too_often. A new one needs its text as well.
 */
const REASONS = ["irrelevant", "offensive", "misleading", "too_often", "other"] as const;

/**
 * A page with null gets no heading, but the head keeps its least height all the same.
 */
const TITLES: Readonly<Record<MenuPage, TextKey | null>> = {
  main: null,
  why: "ad_menu_why",
  report: "ad_menu_report",
  reported: "ad_report_sent",
};

interface AdMenuProps {
  ad: DriveAd;
  page: MenuPage;
  onPage: (page: MenuPage) => void;
}

export function AdMenu({ ad, page, onPage }: AdMenuProps) {
  const { isBusy, said, run } = usePress();
  // Runs inside run, which gives isBusy for the reason buttons and said for the status line. A
  // failed reply leaves the driver on the report page, where a reason can be pressed again.
  const report = (reason: string) =>
    void run(async (): Promise<Said | null> => {
      const reply = await adReport({ c: ad.c ?? "", cr: ad.id, reason });
      if (failed(reply)) return { text: t("net_err"), tone: "danger" };
      // Only behind the check above: the reported page offers no way back, just a button that
      // dismisses the ad.
      onPage("reported");
      return null;
    });
  const title = TITLES[page];
  return (
    <View style={styles.page} testID={`ad-page-${page}`}>
      <View style={styles.head}>
        {title && (
          <Txt weight="700" center>
            {t(title)}
          </Txt>
        )}
      </View>
      {page === "main" && (
        <>
          <Btn block icon="trash" title={t("ad_menu_hide")} onPress={() => void hide(ad)} testID="ad-hide" />
          <Btn block icon="info" title={t("ad_menu_why")} onPress={() => onPage("why")} testID="ad-why" />
          <Btn
            block
            icon="flag"
            title={t("ad_menu_report")}
            onPress={() => onPage("report")}
            testID="ad-report"
          />
        </>
      )}
      {page === "why" && <Txt size={FS.sm}>{whyThis(ad)}</Txt>}
      {page === "report" &&
        REASONS.map((reason) => (
          <Btn
            key={reason}
            block
            title={t(`ad_report_${reason}`)}
            disabled={isBusy}
            onPress={() => report(reason)}
            testID={`ad-report-${reason}`}
          />
        ))}
      <StatusLine {...said} />
      {(page === "why" || page === "report") && (
        <Btn
          block
          variant="ghost"
          title={t("ad_menu_back")}
          onPress={() => onPage("main")}
          testID="ad-back"
        />
      )}
      {page === "reported" && <Btn block title={t("close")} onPress={dismiss} testID="ad-reported-close" />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: SP.s2 },
  // Between the two buttons in the card's corners.
  head: { minHeight: TAP - SP.s2, marginHorizontal: TAP, justifyContent: "center" },
});
