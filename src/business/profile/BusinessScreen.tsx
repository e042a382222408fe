/*
 * Gives the owner of a business one screen to edit its public face, follow vacancies and requests,
 * and preview the result. One shared form holds the values; the parts here each subscribe to the
 * piece they draw, so typing in one field leaves the others alone. Actions first clear the old
 * message, then send the change, and its outcome goes into a shared status that is drawn in the
 * footer. Signing in is asked for when nobody is signed in and no form has been loaded yet.
 */
import { memo, type ReactNode, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { mustSignIn } from "../../account/me";
import { SendSaid } from "../../account/signIn/SendSaid";
import { SignInState } from "../../account/signIn/SignInState";
import { businessPoint } from "../../ads/data/businessPoint";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { PhotoPickerModal } from "../../photos/PhotoPickerModal";
import { Timeline } from "../../social/feed/Timeline";
import { contactRequests } from "../../social/requests/contactRequests";
import { Btn, Card, Chip, Heading, IconBtn, ScreenState, Txt, useLoaded, usePreview } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import {
  businessForm,
  type PictureTarget,
  pointOf,
  sendPicture,
  switchBadge,
  takePicture,
} from "../data/businessForm";
import { vacancies } from "../data/vacancies";
import { BUSINESS_BADGES } from "../data/vocabulary";
import { Failed } from "../jobs/Failed";
import { Banner } from "./Banner";
import { EmployerCard } from "./EmployerCard";
import { PublicBusinessView } from "./PublicBusinessView";
import { RecruitersCard } from "./RecruitersCard";
import { RequestsCard } from "./RequestsCard";
import { hush, status, tell, tellHow } from "./status";
import { VacancyCard } from "./VacancyCard";

/**
 * Kept outside the component so that each draw passes the same object.
 */
const TIMES = { eachOpening: true };

/**
 * Takes what should stand at the foot of the sheet; null clears it.
 */
interface BusinessScreenProps {
  onFooter: (footer: ReactNode) => void;
}

/** Draws nothing here, so that no typed letter draws the whole screen. What is said stays in sight at the foot. */
function Loads({ onFooter }: BusinessScreenProps) {
  // The three sources load independently, so one that fails doesn't hold back the others.
  useLoaded(businessForm, TIMES);
  useLoaded(vacancies, TIMES);
  useLoaded(contactRequests, TIMES);
  const said = useSource(status);
  // The cleanup removes the footer when the screen goes and before a new message replaces it.
  // onFooter is a dependency, so the parent should pass the same function each time: a new one on
  // every draw would clear and set the footer again and again.
  useEffect(() => {
    onFooter(said && <SendSaid said={said} onSignedIn={hush} center testID="biz-said" />);
    return () => onFooter(null);
  }, [said, onFooter]);
  return null;
}

/** Where the owner of a business keeps what others see of it, looks for staff and hears of who wants to work there. */
export function BusinessScreen(props: BusinessScreenProps) {
  const isOut = useSource(mustSignIn);
  // What was typed over it waits while somebody signs in again.
  const isKnown = useSource(businessForm, ({ isLoaded }) => isLoaded);
  if (!isOut || isKnown) return <Business {...props} />;
  return <SignInState icon="briefcase" text={t("biz_login")} testID="biz-sign-in" />;
}

/**
 * Loads stands beside the three cases and not inside one, so it stays mounted, and the footer with
 * it, when the owner goes into the preview and back.
 */
function Business({ onFooter }: BusinessScreenProps) {
  const [isPreview, look] = usePreview();
  // True just until the first load has ended either way. After a failure it is false, so the
  // workplace is drawn with its retry.
  const isWaiting = useSource(businessForm, ({ isLoaded, error }) => !isLoaded && !error);
  return (
    <>
      <Loads onFooter={onFooter} />
      {isWaiting && <ScreenState busy text={t("loading")} />}
      {!isWaiting && isPreview && <PublicBusinessView onExit={() => look(false)} />}
      {!isWaiting && !isPreview && <Workplace look={look} />}
    </>
  );
}

/** Not drawn again when the sheet opens or closes. */
const Workplace = memo(function Workplace({ look }: { look: (asOthers: boolean) => void }) {
  // The target outlives the closing, so the picker keeps its type while it goes away and a running
  // upload still knows its place.
  const [picker, setPicker] = useState<{ target: PictureTarget; isOpen: boolean }>({
    target: "cover",
    isOpen: false,
  });
  // The selector gives a yes or no and not the name. Typing "Sunset" turns it from false to true
  // at the "S", and the later letters change nothing here.
  const isNamed = useSource(businessForm, ({ values }) => values.businessName.trim() !== "");
  // Clears the last message first, so that it isn't taken for the outcome of the new picture.
  const pick = (target: PictureTarget) => {
    hush();
    setPicker({ target, isOpen: true });
  };
  // The waiting case is handled by the parent, so here a form that isn't loaded means that its
  // load failed.
  const isUnknown = useSource(businessForm, ({ isLoaded }) => !isLoaded);
  return (
    <>
      {isUnknown && (
        <Failed
          text={t("net_err")}
          onRetry={() => {
            // All three are asked again, not the form alone, since a lost network has probably
            // stopped the others too.
            for (const part of [businessForm, vacancies, contactRequests]) void part.load();
          }}
        />
      )}
      <Head onPick={pick} />
      <News />
      <Badges />
      <VacancyCard />
      <RequestsCard />
      {isNamed && <Ads />}
      {isNamed && <RecruitersCard />}
      <EmployerCard onPicture={pick} onPreview={() => look(true)} />
      <PhotoPickerModal
        visible={picker.isOpen}
        type={picker.target}
        onClose={() => setPicker((now) => ({ ...now, isOpen: false }))}
        onSelect={(url) => void tellHow(takePicture(picker.target, url), t("biz_saved"))}
        onUpload={async (jpeg) => {
          // Any refusal is told with the same text about the upload. The picker gets true when the
          // picture was accepted and false otherwise.
          const refusal = await sendPicture(picker.target, jpeg);
          if (refusal) tell(t("photo_upload_failed"), "danger");
          else tell(t("biz_saved"));
          return !refusal;
        }}
      />
    </>
  );
});

/**
 * Subscribes to the two addresses one by one, so the pictures aren't drawn again when other fields
 * are typed in.
 */
function Head({ onPick }: { onPick: (target: PictureTarget) => void }) {
  const bannerUrl = useSource(businessForm, ({ values }) => values.bannerUrl);
  const logoUrl = useSource(businessForm, ({ values }) => values.logoUrl);
  return (
    <Banner
      bannerUrl={bannerUrl}
      logoUrl={logoUrl}
      onBanner={
        <IconBtn
          look="bordered"
          icon="camera"
          label={t("photo_change_cover")}
          onPress={() => onPick("cover")}
          testID="biz-cover"
        />
      }
      onLogo={
        <IconBtn
          look="bordered"
          icon="camera"
          size={16}
          label={t("photo_change_avatar")}
          onPress={() => onPick("avatar")}
          style={styles.small}
          testID="biz-logo"
        />
      }
    />
  );
}

function News() {
  // What stands in the address while somebody types is nobody's page.
  const slug = useSource(businessForm, ({ values }) => (values.hasAddress ? values.slug : ""));
  return slug ? <Timeline kind="biz" of={slug} isOwner /> : null;
}

/**
 * A tap goes out at once through switchBadge and doesn't wait for the save button of the form.
 * Whether a chip is lit follows from the form's values, not from state kept here.
 */
function Badges() {
  const badges = useSource(businessForm, ({ values }) => values.badges);
  return (
    <Card>
      <Heading icon="star" title={t("biz_badges")} />
      <View style={styles.chips}>
        {BUSINESS_BADGES.map(({ key, labelKey }) => (
          <Chip
            key={key}
            look="bordered"
            label={t(labelKey)}
            on={badges.includes(key)}
            onPress={() => {
              hush();
              void tellHow(switchBadge(key), t("biz_saved"));
            }}
            testID={`biz-badge-${key}`}
          />
        ))}
      </View>
    </Card>
  );
}

function Ads() {
  const { open } = useNav();
  return (
    <Card>
      <Heading title={t("adc_title")} />
      <Txt size={FS.sm} dim>
        {t("adc_entry_hint")}
      </Txt>
      <Btn
        block
        icon="chart"
        title={t("adc_title")}
        onPress={() => {
          // Set before the screen opens, so that the point is there when it is first drawn. The
          // form is read at the press, which gives the latest values without a subscription for
          // this card.
          businessPoint.set(pointOf(businessForm.read().values));
          open("adcab");
        }}
        testID="biz-ads"
      />
    </Card>
  );
}

/**
 * The least sizes are lowered along with the size, because a larger minimum would win over width
 * and height.
 */
const styles = StyleSheet.create({
  small: { width: 32, height: 32, minWidth: 32, minHeight: 32 },
  chips: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
});
