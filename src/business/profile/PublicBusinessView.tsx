/*
 * Draws the preview of a business from the unsaved form values, so it changes while the owner
 * types. Vacancies come from their own source, and the closed ones are left out before anything is
 * counted or listed. Parts without content are omitted, except the name, which has a substitute
 * text. The timeline below the card is drawn as for a visitor, and the foot leads back through
 * onExit.
 */
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Timeline } from "../../social/feed/Timeline";
import { Icon } from "../../ui/icons/Icon";
import { Card, Heading, PhotoStrip, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { BadgeChip } from "../../ui/widgets/BadgeChip";
import { BusinessContactButtons } from "../../ui/widgets/BusinessContactButtons";
import { PreviewFoot } from "../../ui/widgets/PreviewFoot";
import { businessForm } from "../data/businessForm";
import { isClosed, vacancies } from "../data/vacancies";
import { Banner } from "./Banner";
import { VacancyFacts } from "./VacancyFacts";

/** The business as others meet it, with what is being typed. */
export function PublicBusinessView({ onExit }: { onExit: () => void }) {
  const c = usePalette();
  // Taken without a selector, unlike in FormField, because nearly the whole form is shown here.
  const { values } = useSource(businessForm);
  // Until the vacancies are loaded the list counts as empty. With no open vacancy, the free text
  // in values.openVacancies is shown in place of the rows, so it can appear for a moment before
  // loading ends.
  const open = (useSource(vacancies).value ?? []).filter((vacancy) => !isClosed(vacancy));
  // An empty slug means there is nothing to ask the timeline for, so the timeline is then not
  // mounted at all.
  const { businessName, businessType, description, workingHours, slug } = values;
  // Empty parts are dropped before joining, so no stray comma is left: "Latvia" and "Riga" give
  // "Latvia, Riga", "Latvia" alone gives "Latvia", and two empty parts give an empty text that
  // hides the line.
  const where = [values.countryOfOperation, values.city].filter(Boolean).join(", ");
  return (
    <>
      <Card testID="biz-preview-card">
        <Banner bannerUrl={values.bannerUrl} logoUrl={values.logoUrl} />
        <Txt size={FS.xl} weight="800" center>
          {businessName || t("biz_unnamed")}
        </Txt>
        {businessType ? (
          <Txt weight="600" color={c.accent} center>
            {businessType}
          </Txt>
        ) : null}
        {values.badges.length > 0 && (
          <View style={styles.badges}>
            {[...new Set(values.badges)].map((badge) => (
              <BadgeChip key={badge} code={badge.replace(/^badge_/, "")} />
            ))}
          </View>
        )}
        {description ? <Txt>{description}</Txt> : null}
        {workingHours ? (
          <View style={styles.line}>
            <Icon name="clock" color={c.muted} size={18} />
            <Txt style={styles.wide}>{workingHours}</Txt>
          </View>
        ) : null}
        {where ? <Txt>{t("biz_where", { where })}</Txt> : null}
        {values.address ? <Txt>{`${t("place_f_addr")}: ${values.address}`}</Txt> : null}
        {open.length > 0 && <Heading title={t("vac_count", { n: open.length })} />}
        {open.map((vacancy) => (
          <View key={vacancy.id ?? vacancy.title} style={[styles.vacancy, { backgroundColor: c.card2 }]}>
            <Txt weight="800">{vacancy.title}</Txt>
            <VacancyFacts vacancy={vacancy} />
          </View>
        ))}
        {open.length === 0 && values.openVacancies ? (
          <>
            <Txt weight="700">{`${t("biz_vacancies")}:`}</Txt>
            <Txt color={c.accent}>{values.openVacancies}</Txt>
          </>
        ) : null}
        {values.photos.length > 0 && (
          <>
            <Heading title={t("bizcard_photos", { n: values.photos.length })} />
            <PhotoStrip
              width={140}
              height={95}
              photos={[...new Set(values.photos)].map((uri) => ({ key: uri, uri }))}
            />
          </>
        )}
        <BusinessContactButtons contacts={values} />
        <View style={[styles.line, styles.onMap, { borderColor: c.line }]}>
          <Icon name="map" color={c.muted} size={18} />
          <Txt size={FS.sm} dim style={styles.wide}>
            {t("biz_map_note")}
          </Txt>
        </View>
      </Card>
      {slug ? <Timeline kind="biz" of={slug} isOwner={false} /> : null}
      <PreviewFoot text={t("biz_preview_banner")} onExit={onExit} testID="biz-preview-exit" />
    </>
  );
}

/**
 * The line style serves both the working hours and the map note; onMap adds the rule above the
 * note, whose colour comes from the palette at drawing time and so cannot stand here.
 */
const styles = StyleSheet.create({
  badges: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", gap: SP.s2 },
  line: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  wide: { flex: 1 },
  vacancy: { gap: SP.s2, padding: SP.s3, borderRadius: R.sm },
  onMap: { paddingTop: SP.s3, borderTopWidth: 1 },
});
