/*
 * Edits the user's main details, openness and status badges, all held in profileForm. Typed text
 * and the public switches gather in the form until the save button runs confirmAndSave, whereas a
 * badge is switched as soon as it is pressed. Both report through mainPress, whose message
 * MainCard shows. HandleLine starts a check of the handle as it changes, and PersonalPage shows
 * the address it would give.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { dateText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { links } from "../../platform/links";
import { publicUrl } from "../../sharing/links";
import { copy } from "../../sharing/share";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Chip, Field, Heading, Labelled, Pair, Seg, StatusLine, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { check, handleCheck } from "../data/handleCheck";
import { type ProfileValues, profileForm, switchBadge, typedHandle } from "../data/profileForm";
import { accent, saidOf } from "../said";
import { confirmAndSave, mainPress } from "../saving";

/**
 * These codes are compared with the profile's own list of badges and also complete the `badge_…`
 * translation keys, so each new code needs a text.
 */
const STATUS_BADGES = [
  "job_seeker",
  "service_provider",
  "partners",
  "open_offers",
  "hiring",
  "roadtripper",
] as const;

/**
 * Selects a single value, so a component asks the form only for what it draws. It is a hook and
 * has to run on every render in the same order, even where it is called inside an object or a
 * list.
 */
const useValue = <Name extends keyof ProfileValues>(name: Name): ProfileValues[Name] =>
  useSource(profileForm, ({ values }) => values[name]);

/**
 * MainCard and Openness share this for changes that wait for the save button. Hushing first
 * removes a message about values that are about to change.
 */
function edit(part: Partial<ProfileValues>): void {
  mainPress.hush();
  profileForm.edit(part);
}

export function BadgesCard() {
  const badges = useValue("statusBadges");
  return (
    <Card testID="prof-badges">
      <Heading icon="star" title={t("prof_sec_badges")} />
      <Txt size={FS.sm} dim>
        {t("prof_badges_hint")}
      </Txt>
      <View style={styles.badges}>
        {STATUS_BADGES.map((key) => (
          <Chip
            key={key}
            look="bordered"
            label={t(`badge_${key}`)}
            on={badges.includes(key)}
            onPress={() => {
              // A badge does not wait for the save button. This card has no status line of its
              // own, so a refusal goes to mainPress and appears in MainCard.
              mainPress.hush();
              void switchBadge(key).then((refusal) => mainPress.say(saidOf(refusal)));
            }}
            testID={`prof-badge-${key}`}
          />
        ))}
      </View>
    </Card>
  );
}

/** Who somebody is to others, and who may find them. */
export function MainCard() {
  const { isBusy, said } = useSource(mainPress);
  // `card` supplies the handle already stored and the renaming rules, while `values` holds what is
  // in the fields. The name is locked only when `canRename` is exactly false, so it stays editable
  // while that is unknown.
  const card = useValue("card");
  // Every keystroke in the handle field passes through typedHandle before it reaches the form, so
  // the check and the address below work with its result and not with the raw text.
  const values = {
    displayName: useValue("displayName"),
    lastName: useValue("lastName"),
    handle: useValue("handle"),
    bio: useValue("bio"),
  };
  return (
    <Card testID="prof-main">
      <Heading icon="user" title={t("prof_sec_bio")} />
      <Field
        caption={t("profile_name")}
        maxLength={40}
        editable={card.canRename !== false}
        value={values.displayName}
        onChange={(displayName) => edit({ displayName })}
        testID="profile-name"
      />
      <Field
        caption={t("profile_last_name")}
        maxLength={40}
        value={values.lastName}
        onChange={(lastName) => edit({ lastName })}
        testID="profile-last-name"
      />
      <Field
        caption={t("profile_handle")}
        maxLength={32}
        autoCapitalize="none"
        autoCorrect={false}
        value={values.handle}
        onChange={(text) => edit({ handle: typedHandle(text) })}
        testID="profile-handle"
      />
      <HandleLine handle={values.handle} stored={card.handle ?? ""} />
      {card.canRename !== true && card.renameAfter ? (
        <Txt size={FS.sm} dim>
          {t("profile_rename_lock", { date: dateText(card.renameAfter) })}
        </Txt>
      ) : null}
      {values.handle ? <PersonalPage handle={values.handle} /> : null}
      <Field
        multiline
        caption={t("profile_bio")}
        placeholder={t("profile_bio_ph")}
        maxLength={160}
        value={values.bio}
        onChange={(bio) => edit({ bio })}
        testID="profile-bio"
      />
      <Openness />
      <Btn
        block
        variant="primary"
        title={t("profile_save")}
        disabled={isBusy}
        onPress={() => void confirmAndSave()}
        testID="profile-save"
      />
      <StatusLine {...said} testID="profile-said" />
    </Card>
  );
}

function HandleLine({ handle, stored }: { handle: string; stored: string }) {
  const { state, text } = useSource(handleCheck);
  // The check runs again when the typed or the stored handle changes. The arrow function returns
  // whatever check() returns, and React takes that as the cleanup, so check() must return a
  // function or nothing.
  useEffect(() => check(handle, stored), [handle, stored]);
  // No text means there is nothing to tell yet. This return has to stay below the hooks, which
  // must run on every render.
  if (!text) return null;
  // Only "available" is drawn in green with a tick. Any other state that comes with a text gets
  // the red cross.
  const isFree = state === "available";
  return (
    <Txt size={FS.sm} weight="600" color={isFree ? "#22c55e" : "#ef4444"} aria-live="polite">
      {`${isFree ? "✓" : "✕"} ${t(text)}`}
    </Txt>
  );
}

function PersonalPage({ handle }: { handle: string }) {
  const c = usePalette();
  const [isPublic, isIndexed] = [useValue("isPublic"), useValue("seoIndexable")];
  // The address is built from the handle in the form, so it follows the typing. Copying reports
  // only success: if copy() yields a false value, no message appears. A failure to open the
  // address is ignored on purpose by the empty catch.
  const address = publicUrl(handle);
  return (
    <View style={[styles.page, { backgroundColor: c.card2 }]}>
      <View style={styles.line}>
        <Icon name="globe" color={c.accent} size={20} />
        <Txt weight="700" style={styles.wide}>
          {t("prof_page")}
        </Txt>
      </View>
      <Txt numberOfLines={1} color={c.accent}>
        {address}
      </Txt>
      {isPublic && isIndexed ? (
        <Txt size={FS.sm} dim>
          {t("prof_page_found")}
        </Txt>
      ) : null}
      <Pair>
        <Btn
          block
          icon="copy"
          title={t("profile_copy")}
          onPress={() =>
            void copy(address).then((isCopied) => isCopied && mainPress.say(accent(t("page_copied"))))
          }
        />
        <Btn
          block
          icon="external-link"
          title={t("page_open")}
          onPress={() => void links.open(address).catch(() => {})}
        />
      </Pair>
    </View>
  );
}

function Openness() {
  // Switching the profile to private hides the indexing switch but leaves `seoIndexable` as it
  // was, so the earlier choice is back when the profile is made public again. For the same reason
  // PersonalPage tests both values before it says that the page can be found.
  const [isPublic, seoIndexable] = [useValue("isPublic"), useValue("seoIndexable")];
  const hint = seoIndexable ? "seo_indexing_hint_on" : "seo_indexing_hint_off";
  return (
    <>
      <Labelled
        caption={t("profile_public")}
        note={t(isPublic ? "profile_hint_public" : "profile_hint_private")}
      >
        <Seg
          items={[
            { key: "off", label: t("profile_off") },
            { key: "on", label: t("profile_on") },
          ]}
          value={isPublic ? "on" : "off"}
          onChange={(key) => edit({ isPublic: key === "on" })}
          testID="profile-public"
        />
      </Labelled>
      {isPublic && (
        <Labelled
          caption={t("seo_indexing_title")}
          note={`${t(hint)}\n${t("seo_indexing_warn_irreversible")}`}
        >
          <Seg
            items={[
              { key: "off", label: t("seo_indexing_off") },
              { key: "on", label: t("seo_indexing_on") },
            ]}
            value={seoIndexable ? "on" : "off"}
            onChange={(key) => edit({ seoIndexable: key === "on" })}
            testID="profile-seo"
          />
        </Labelled>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  badges: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  page: { gap: SP.s2, padding: SP.s3, borderRadius: R.md },
  line: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  wide: { flex: 1 },
});
