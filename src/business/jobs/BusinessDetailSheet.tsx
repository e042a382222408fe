/*
 * Draws one business from two sources: the list row, there at once, and the fuller record, which
 * may come later or not at all. shownOf merges the two, and the result is split between the head
 * card and the sections below it: vacancies, photos, contacts, messages and map. Nothing is
 * fetched or stored here; applying and showing on the map are handed to the caller through
 * callbacks.
 */
import { ActivityIndicator, Image, StyleSheet, View } from "react-native";
import bay from "../../../assets/ui/cover.webp";
import type { LatLon } from "../../core/here/position";
import { t } from "../../i18n/engine";
import type { CatalogItem } from "../../places/api";
import { hoursInWords } from "../../places/data/sourceFacts";
import { DmWriteButton } from "../../social/messages/DmWriteButton";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { Btn, Card, Heading, PhotoStrip, Sheet, Tag, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { BadgeChip } from "../../ui/widgets/BadgeChip";
import { BusinessContactButtons, canBeReached } from "../../ui/widgets/BusinessContactButtons";
import { ResilientImage } from "../../ui/widgets/ResilientImage";
import type { PublicBusiness, Vacancy } from "../api";
import { groupedPayText } from "./pay";
import { Skills } from "./Skills";
import { shownOf } from "./shownBusiness";

interface BusinessDetailSheetProps {
  /**
   * Separate from placeItem: this one moves the sheet, while the contents depend on placeItem
   * alone.
   */
  open: boolean;
  /** What was pressed in the list. */
  placeItem: CatalogItem | null;
  /** The business's own record, once it came. */
  details: PublicBusiness | null;
  /**
   * Adds a spinner under the head and hides nothing: what the row tells can be read meanwhile.
   */
  loading: boolean;
  onClose: () => void;
  onApplyVacancy: (vacancy: Vacancy) => void;
  /**
   * Called with a real position only, since the button for it is drawn only when there is one.
   */
  onShowOnMap: (at: LatLon, title: string) => void;
}

/** A business as strangers see it: what it does, whom it looks for, how to reach it. */
export function BusinessDetailSheet({
  open,
  placeItem,
  details,
  onClose,
  ...rest
}: BusinessDetailSheetProps) {
  // The title needs a row to be worked out from; before the first press it is empty.
  const title = placeItem ? shownOf(placeItem, details).title : "";
  // The key is the row's id, so another business gets a newly mounted Details instead of
  // inheriting the state and scroll of parts drawn for the one before.
  return (
    <Sheet open={open} title={title} onClose={onClose}>
      {placeItem && <Details key={placeItem.id} row={placeItem} details={details} {...rest} />}
    </Sheet>
  );
}

interface DetailsProps
  extends Pick<BusinessDetailSheetProps, "details" | "loading" | "onApplyVacancy" | "onShowOnMap"> {
  row: CatalogItem;
}

function Details({ row, details, loading, onApplyVacancy, onShowOnMap }: DetailsProps) {
  const c = usePalette();
  // What is not picked out by name here goes to Head as it is. The names picked out, apart from
  // title, have to match those omitted in HeadProps.
  const { title, at, vacancies, photos, contacts, ...head } = shownOf(row, details);
  // Sections without content are left out together with their headings. Photos pass through a Set
  // because the address of each is its key, and two equal keys would clash. Spreading a missing
  // position into the message button adds no props, so that button is there with or without one.
  return (
    <>
      <Head title={title} {...head} />
      {loading && (
        <ActivityIndicator aria-label={t("loading")} color={c.accent} size="large" testID="bizcard-busy" />
      )}
      {vacancies.length > 0 && <Heading title={t("bizcard_vacancies", { n: vacancies.length })} />}
      {vacancies.map((vacancy) => (
        <VacancyCard key={vacancy.id ?? vacancy.title} vacancy={vacancy} onApply={onApplyVacancy} />
      ))}
      {photos.length > 0 && (
        <>
          <Heading title={t("bizcard_photos", { n: photos.length })} />
          <PhotoStrip
            width={130}
            height={90}
            photos={[...new Set(photos)].map((uri) => ({ key: uri, uri }))}
          />
        </>
      )}
      {canBeReached(contacts) && (
        <Card>
          <BusinessContactButtons contacts={contacts} title={t("bizcard_contact")} />
        </Card>
      )}
      <DmWriteButton block ctxKind="biz" ctxId={row.id} title={title} {...at} testID="bizcard-write" />
      {at && (
        <Btn block title={t("bizcard_on_map")} onPress={() => onShowOnMap(at, title)} testID="bizcard-map" />
      )}
    </>
  );
}

/**
 * Derived from what shownOf returns, so a new field there reaches Head's props without being
 * listed here, unless it is omitted like these four.
 */
type HeadProps = Omit<ReturnType<typeof shownOf>, "at" | "vacancies" | "photos" | "contacts">;

/**
 * A business without a banner gets the bundled picture, and the logo has an icon to fall back on.
 * Optional texts are chosen with a ternary and not with &&: an empty string left over by && would
 * stand as bare text inside a View, which React Native does not allow. Badges go through a Set, as
 * their codes are the keys.
 */
function Head({ title, type, description, hours, where, banner, logo, badges }: HeadProps) {
  const c = usePalette();
  return (
    <Card style={styles.panel} testID="bizcard-head">
      {banner ? (
        <ResilientImage uri={banner} style={[styles.banner, { backgroundColor: c.card2 }]} />
      ) : (
        <Image source={bay} resizeMode="cover" style={styles.banner} />
      )}
      <View style={styles.texts}>
        <View style={styles.name}>
          <View style={[styles.logo, { backgroundColor: c.card2, borderColor: c.card }]}>
            <ResilientImage
              uri={logo}
              fallbackComponent={<Icon name="briefcase" color={c.accent} size={28} />}
              style={styles.logoPicture}
            />
          </View>
          <View style={styles.titles}>
            <Txt size={FS.lg} weight="800">
              {title}
            </Txt>
            {type ? (
              <Txt weight="700" color={c.accent}>
                {type}
              </Txt>
            ) : null}
          </View>
        </View>
        {badges.length > 0 && (
          <View style={styles.wrap}>
            {[...new Set(badges)].map((code) => (
              <BadgeChip key={code} code={code} />
            ))}
          </View>
        )}
        {description ? <Txt>{description}</Txt> : null}
        {hours ? <Fact icon="clock" text={hoursInWords(hours)} /> : null}
        {where ? <Fact icon="map-pin" text={where} /> : null}
      </View>
    </Card>
  );
}

/**
 * The text takes the width that the icon leaves, so a long address wraps beside it instead of
 * running out of the card.
 */
function Fact({ icon, text }: { icon: IconName; text: string }) {
  const c = usePalette();
  return (
    <View style={styles.fact}>
      <Icon name={icon} color={c.muted} size={18} />
      <Txt size={FS.sm} dim style={styles.wide}>
        {text}
      </Txt>
    </View>
  );
}

interface VacancyCardProps {
  vacancy: Vacancy;
  onApply: (vacancy: Vacancy) => void;
}

/**
 * Gives the whole vacancy back on pressing, not just its id, so the application sheet needs no
 * lookup. The employment type is shown in the very words of the record, without translation.
 */
function VacancyCard({ vacancy, onApply }: VacancyCardProps) {
  const c = usePalette();
  const { id, title, employmentType, schedule, description, skills } = vacancy;
  // When there is no pay text the line goes altogether, its emoji included.
  const pay = groupedPayText(vacancy);
  return (
    <Card testID={`bizcard-vacancy-${id}`}>
      <View style={styles.fact}>
        <Txt weight="800" style={styles.wide}>
          {title}
        </Txt>
        {employmentType ? <Tag label={employmentType} color={c.accent} /> : null}
      </View>
      {pay ? <Txt weight="700" color={c.accent}>{`💰 ${pay}`}</Txt> : null}
      {schedule ? <Txt size={FS.sm} dim>{`🕒 ${schedule}`}</Txt> : null}
      {description ? (
        <Txt size={FS.sm} numberOfLines={3}>
          {description}
        </Txt>
      ) : null}
      <Skills skills={skills} />
      <Btn
        block
        variant="primary"
        title={t("bizcard_apply")}
        onPress={() => onApply(vacancy)}
        testID={`bizcard-apply-${id}`}
      />
    </Card>
  );
}

/**
 * The logo is 64 high and pulled up by 36, so it overlaps the banner by 36 and reaches 28 below
 * its edge.
 */
const LOGO = 64;
const RAISED = 36;

/**
 * The panel has no padding, so the banner touches the card's edges, and the hidden overflow clips
 * it to the card's shape. The zero paddingTop of texts matters to the logo: any padding there
 * would push it down and shrink its overlap with the banner.
 */
const styles = StyleSheet.create({
  panel: { padding: 0, gap: 0, overflow: "hidden" },
  banner: { width: "100%", height: 130 },
  texts: { gap: SP.s3, padding: SP.s4, paddingTop: 0 },
  name: { flexDirection: "row", gap: SP.s3 },
  logo: {
    width: LOGO,
    height: LOGO,
    marginTop: -RAISED,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 2,
    borderRadius: R.md,
    overflow: "hidden",
  },
  logoPicture: { width: "100%", height: "100%" },
  titles: { flex: 1, paddingTop: SP.s2 },
  wrap: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  fact: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  wide: { flex: 1 },
});
