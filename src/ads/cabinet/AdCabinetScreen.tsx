/*
 * Shows the user's advertising cabinet as a list of campaigns, or what stands in the way of it.
 * The shared cabinet loader feeds it: it is asked again when the sheet comes into view, and
 * listChanges is handed to useLoaded along with it. Without a value the screen is busy, failed or
 * asks for a login; with one, eligibility decides between the list and a hint to fill in the
 * business. Closing the sheet makes actions forget an armed deletion and its last message.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import {
  Btn,
  Card,
  Heading,
  List,
  ScreenState,
  Txt,
  useIsSheetOpen,
  useIsSheetSeen,
  useLoaded,
  usePulled,
} from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { actions } from "./actions";
import { type Cabinet, type Campaign, errText } from "./api";
import { CampaignCard } from "./CampaignCard";
import { CashiersCard } from "./CashiersCard";
import { cabinet, listChanges, openEdit } from "./campaigns";

/**
 * Kept outside the component, like the two functions below, so that each render passes on the same
 * object.
 */
const TIMES = { changes: listChanges };
const keyOf = ({ id }: Campaign): string => id;
const draw = (campaign: Campaign) => <CampaignCard campaign={campaign} />;

/** What a business advertises, how that fares, and what can be done about it. It fills its sheet. */
export function AdCabinetScreen() {
  const nav = useNav();
  const { value, error } = useLoaded(cabinet, TIMES);
  const pulled = usePulled(cabinet);
  const isOpen = useIsSheetOpen();
  const isSeen = useIsSheetSeen();
  useEffect(() => {
    // A load already under way is left to finish instead of being doubled.
    if (isSeen && !cabinet.read().isLoading) void cabinet.load();
  }, [isSeen]);
  useEffect(() => {
    // Nothing is one touch away from being deleted when the list opens again.
    if (!isOpen) actions.forget();
  }, [isOpen]);

  // An error counts only while there is no value, so a failed reload leaves the list standing.
  // "login_required" falls through to the guest's screen below, where trying again would not help.
  if (!value) {
    if (!error) return <ScreenState busy />;
    if (error.error !== "login_required")
      return <ScreenState text={errText(error)} onRetry={() => void cabinet.load()} testID="adcab-error" />;
  }
  // Without a value, only "login_required" gets this far, hence a guest.
  if (!value?.eligible) {
    const isGuest = !value || value.reason === "login_required";
    return (
      <ScreenState
        icon={isGuest ? "user" : "briefcase"}
        text={t(isGuest ? "adc_need_login" : "adc_need_business")}
        action={t(isGuest ? "adc_login_btn" : "adc_fill_business")}
        onAction={() => nav.open(isGuest ? "login" : "businessbox")}
        testID="adcab-first"
      />
    );
  }
  return (
    <List
      items={value.campaigns ?? []}
      keyOf={keyOf}
      renderItem={draw}
      header={<Head {...value} />}
      empty={<ScreenState icon="tag" text={t("adc_empty")} />}
      footer={
        <View style={styles.foot}>
          {value.advertiser ? <CashiersCard /> : null}
          <Txt size={FS.sm} dim>
            {t("adc_money_note")}
          </Txt>
        </View>
      }
      {...pulled}
      testID="adcab-list"
    />
  );
}

/**
 * Counts and limits the server left out read as 0. The button hands over null as the id, which
 * stands for a new campaign.
 */
function Head({ business, counts, limits }: Cabinet) {
  const nav = useNav();
  return (
    <View style={styles.head}>
      <Card testID="adcab-head">
        <Heading title={business?.name || t("adc_title")} />
        <Txt size={FS.sm} dim>
          {t("adc_intro")}
        </Txt>
        <Txt size={FS.sm} weight="600" testID="adcab-counts">
          {t("adc_counts", {
            p: counts?.pending ?? 0,
            pm: limits?.pending ?? 0,
            l: counts?.live ?? 0,
            lm: limits?.live ?? 0,
          })}
        </Txt>
        <Btn
          block
          variant="primary"
          icon="plus"
          title={t("adc_new")}
          onPress={() => openEdit(nav, null)}
          testID="adcab-new"
        />
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { paddingBottom: SP.s3 },
  foot: { gap: SP.s3, paddingTop: SP.s3 },
});
