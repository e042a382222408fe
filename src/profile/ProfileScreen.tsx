/*
 * Shows the signed-in person's profile for editing, or a sign-in for guests. The shared
 * profileForm holds the values, and the cards and pictures read from it, while this screen decides
 * by its state between guest view, loading, retry, preview and editor. Saving everything goes
 * through confirmAndSave; a picture is saved by itself as soon as it is chosen. Both report
 * through mainPress, whose message stands under the save button.
 */
import { memo, useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { confirmSignOut } from "../account/confirmSignOut";
import { needsOtherSignIn } from "../account/signIn/errTexts";
import { LoginScreen } from "../account/signIn/LoginScreen";
import { useSource } from "../core/screens/useSource";
import { signedIn } from "../core/who/account";
import { t } from "../i18n/engine";
import { useNav } from "../navigation/NavContext";
import { PhotoPickerModal } from "../photos/PhotoPickerModal";
import { Timeline } from "../social/feed/Timeline";
import {
  Btn,
  Card,
  IconBtn,
  ScreenState,
  StatusLine,
  Txt,
  useLoaded,
  usePreview,
  useSheetScrollTop,
} from "../ui/kit";
import { FS } from "../ui/theme";
import { BirthdayCard } from "./cards/BirthdayCard";
import { EntriesCard } from "./cards/EntriesCard";
import { BadgesCard, MainCard } from "./cards/MainCard";
import { MyStats } from "./cards/MyStats";
import { BlockedCard, CashierCard, MyBusinessCard } from "./cards/OtherCards";
import { SwitchesCard } from "./cards/SwitchesCard";
import { MoreCard, PersonalCard } from "./cards/TextFields";
import { profileForm, sendPicture } from "./data/profileForm";
import { ProfileHead } from "./ProfileHead";
import { PublicProfileView } from "./PublicProfileView";
import { saidOf } from "./said";
import { confirmAndSave, mainPress } from "./saving";

/**
 * Outside the component, so that each draw passes the same object.
 */
const TIMES = { eachOpening: true };

/** Draws nothing, so that no typed letter draws the whole screen. */
function Loads() {
  useLoaded(profileForm, TIMES);
  return null;
}

/** Who somebody is to others, and what the account holds besides. Guests sign in first. */
export function ProfileScreen() {
  const isSignedIn = useSource(signedIn);
  const { isLoaded, error, allowed } = useProfileState();
  const [isPreview, look] = usePreview();
  const scrollToTop = useSheetScrollTop();
  // A local sign-in is not enough: the form's load may answer that a login is required, or the
  // card may say it is not allowed. Just an explicit false counts, so a card without that value
  // does not send anybody to the sign-in.
  const isGuest = !isSignedIn || error === "login_required" || allowed === false;
  // The sign-in may take the place of what somebody reads far below, when their ticket ends.
  useEffect(() => {
    // Runs when the guest view appears, not at each draw, so a guest who scrolls down is not
    // pulled back up.
    if (isGuest) scrollToTop();
  }, [isGuest, scrollToTop]);
  // Loads comes first in both branches, so React keeps it mounted when the view changes between
  // guest and member.
  if (isGuest) {
    return (
      <>
        <Loads />
        <Guest />
      </>
    );
  }
  // Once the form is loaded, an error other than a required login no longer replaces the editor,
  // and what was typed stays on the screen. The retry is for a form that never loaded.
  return (
    <>
      <Loads />
      {!isLoaded && !error && <ScreenState busy text={t("loading")} />}
      {!isLoaded && error && (
        <ScreenState text={t("profile_err_save")} onRetry={() => void profileForm.load()} />
      )}
      {isLoaded && isPreview && <PublicProfileView onExit={() => look(false)} />}
      {isLoaded && !isPreview && <Editor look={look} />}
    </>
  );
}

/**
 * Selects just these three values and not the whole form, which also holds the texts being typed.
 */
function useProfileState() {
  const isLoaded = useSource(profileForm, (form) => form.isLoaded);
  const error = useSource(profileForm, (form) => form.error?.error);
  const allowed = useSource(profileForm, ({ values }) => values.card.allowed);
  return { isLoaded, error, allowed };
}

/**
 * A changed sign-in loads the form again, because its old error or refusal would keep the guest
 * view up even with signedIn already true.
 */
function Guest() {
  return (
    <>
      <LoginScreen onChanged={() => void profileForm.load()} />
      <MyStats />
      <Card>
        <Txt>{needsOtherSignIn()}</Txt>
      </Card>
      <BirthdayCard />
    </>
  );
}

/** Not drawn again when the sheet opens or closes. */
const Editor = memo(function Editor({ look }: { look: (asOthers: boolean) => void }) {
  const { open } = useNav();
  // Without a handle there is nobody to ask the timeline for, so it is left out.
  const handle = useSource(profileForm, ({ values }) => values.card.handle);
  // Pictures speaks through mainPress as well, so the outcome of a new picture also appears in the
  // status line below. isBusy locks the save button while a save runs.
  const { isBusy, said } = useSource(mainPress);
  return (
    <>
      <MyStats />
      <Pictures />
      {handle ? <Timeline kind="user" of={handle} isOwner /> : null}
      <BadgesCard />
      <MainCard />
      <MyBusinessCard />
      <CashierCard />
      <SwitchesCard />
      <BlockedCard />
      <PersonalCard />
      <EntriesCard kind="work" />
      <EntriesCard kind="education" />
      <MoreCard />
      <BirthdayCard />
      <Btn
        block
        variant="primary"
        title={t("prof_save_all")}
        disabled={isBusy}
        onPress={() => void confirmAndSave()}
        testID="profile-save-all"
      />
      <StatusLine {...said} center />
      <LinkCard />
      <Btn
        block
        icon="eye"
        title={t("prof_preview_mode_btn")}
        onPress={() => look(true)}
        testID="prof-preview-open"
      />
      <Card>
        <Txt weight="700">{t("login_ways_hint")}</Txt>
        <Btn block icon="lock" title={t("drw_privacy")} onPress={() => open("login")} />
        <Btn
          block
          icon="x"
          title={t("drw_sign_out")}
          onPress={() => confirmSignOut({ onFaces: () => open("subaccounts") })}
          testID="prof-sign-out"
        />
      </Card>
    </>
  );
});

function Pictures() {
  // Closing changes isOpen alone. The type stays as last picked, since the handlers below read it
  // to know which picture is meant.
  const [picker, setPicker] = useState<{ type: "cover" | "avatar"; isOpen: boolean }>({
    type: "cover",
    isOpen: false,
  });
  const bannerUrl = useSource(profileForm, ({ values }) => values.bannerUrl);
  const avatarUrl = useSource(profileForm, ({ values }) => values.avatarUrl);
  // A name of spaces counts as none: "  " with the handle "anna" gives "anna", and with no handle
  // "?".
  const name = useSource(profileForm, ({ values }) => values.displayName.trim() || values.card.handle || "?");
  const pick = (type: "cover" | "avatar") => () => {
    // Clears the message of the press before, which would otherwise seem to speak of the new
    // picture.
    mainPress.hush();
    setPicker({ type, isOpen: true });
  };
  // The avatar's button is made smaller, 32 wide, to cover less of the round picture.
  const button = (type: "cover" | "avatar") => (
    <IconBtn
      look="bordered"
      icon="camera"
      label={t(type === "cover" ? "photo_change_cover" : "photo_change_avatar")}
      onPress={pick(type)}
      {...(type === "avatar" && { size: 16, style: styles.small })}
      testID={`prof-${type}`}
    />
  );
  return (
    <>
      <ProfileHead
        bannerUrl={bannerUrl}
        avatarUrl={avatarUrl}
        name={name}
        onBanner={button("cover")}
        onAvatar={button("avatar")}
      />
      <PhotoPickerModal
        visible={picker.isOpen}
        type={picker.type}
        onClose={() => setPicker((now) => ({ ...now, isOpen: false }))}
        onSelect={(url) => {
          // Only the field of the chosen picture is handed over, so the other one is left as it
          // is.
          const part = picker.type === "cover" ? { bannerUrl: url } : { avatarUrl: url };
          // A refusal arrives as the resolved value and not as a rejection; saidOf turns it, or
          // its absence, into the message.
          void profileForm.saveNow(part).then((refusal) => mainPress.say(saidOf(refusal)));
        }}
        onUpload={async (jpeg) => {
          // What the picker calls "cover" is a "banner" to the upload.
          const refusal = await sendPicture(picker.type === "cover" ? "banner" : "avatar", jpeg);
          mainPress.say(refusal ? { text: t("photo_upload_failed"), tone: "danger" } : saidOf(null));
          // The picker learns from true or false whether the upload succeeded; the words for the
          // user go through mainPress.
          return !refusal;
        }}
      />
    </>
  );
}

/** What strangers find under the profile's address. */
function LinkCard() {
  const card = useSource(profileForm, ({ values }) => values.card);
  // A card without contributions counts as zero reports and zero votes.
  const { reports = 0, votes = 0 } = card.contribution ?? {};
  const { mileageTier = 0, streakBest = 0 } = card;
  // Facts below their threshold become false and are filtered out, so that the join leaves no
  // stray dots. A tier of 1000 with 5 reports, no votes and a best streak of 2 gives two facts,
  // the distance and the reports; a streak counts from 3.
  const facts = [
    mileageTier > 0 && `${mileageTier}+ ${t("unit_km_word")}`,
    reports > 0 && t("profile_prev_reports", { n: reports }),
    votes > 0 && t("profile_prev_votes", { n: votes }),
    streakBest >= 3 && t("profile_prev_streak", { n: streakBest }),
  ].filter(Boolean);
  // The stats line stands even with zeros, while the line of facts disappears when it is empty.
  return (
    <Card>
      <Txt size={FS.sm} dim>
        {t("profile_preview_title")}
      </Txt>
      <Txt weight="800">{card.displayName || card.handle || ""}</Txt>
      {facts.length > 0 && <Txt>{facts.join(" · ")}</Txt>}
      <Txt size={FS.sm}>{t("profile_stats", { n: reports, v: votes })}</Txt>
      <Txt size={FS.sm} dim>
        {t("profile_no_points")}
      </Txt>
    </Card>
  );
}

/**
 * The minimums are lowered too, because a larger minimum would win over width and height.
 */
const styles = StyleSheet.create({ small: { width: 32, height: 32, minWidth: 32, minHeight: 32 } });
