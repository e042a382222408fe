/*
 * Draws what the side menu holds: the profile, hints about the account, the groups of entries and
 * the buttons below them. What it knows of the account comes from sources that redraw it when they
 * change; the spoken name and the recruiter's flag come as props. A press on a group's entry goes
 * through one function, which opens a screen or starts the intro. Each group takes its entries
 * from `sectionsOf` and picks its look by its kind.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { hasFaces } from "../../account/faces/faces";
import * as me from "../../account/me";
import { KEYS } from "../../core/config";
import { mark } from "../../core/featureMarks";
import { peek } from "../../core/kept/storage";
import { sourceOf } from "../../core/kept/stored";
import { versionText } from "../../core/navlog/record";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { mustSignInAgain } from "../../core/who/expired";
import { t } from "../../i18n/engine";
import type { NavContext } from "../../navigation/NavContext";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Fold, MenuCard, MenuItem, Txt } from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";
import { DRAWER, type DrawerGroup, type EntryId, sectionsOf } from "./groups";
import { ProfileCard } from "./ProfileCard";
import { Tiles } from "./Tiles";

export interface DrawerContentProps extends Pick<NavContext, "open" | "closeDrawer"> {
  /** How the voice calls the user: for who gave the account no name. */
  spokenName: string;
  /** Some business lets the user recruit for it. */
  isRecruiter: boolean;
  /**
   * Called after closeDrawer, so the intro doesn't begin beneath a menu that nobody told to close.
   */
  onShowIntro: () => void;
  onSignOut: () => void;
}

/** Whether something is stored under a key that says yes by holding anything. */
const kept = (key: string) => sourceOf(key, () => Boolean(peek(key)));
/**
 * Built once for the module and not while drawing, so that useSource gets the same source each
 * time.
 */
const IS_OWNER = kept(KEYS.owner);
const ACTS_AS_FACE = kept(KEYS.subAccount);

/** Drawn anew for what it shows alone: it lies hidden while screens come and go. */
export const DrawerContent = memo(function DrawerContent({
  open,
  closeDrawer,
  spokenName,
  isRecruiter,
  onShowIntro,
  onSignOut,
}: DrawerContentProps) {
  const c = usePalette();
  const profile = useSource(me);
  const isSignedIn = useSource(signedIn);
  const isOwner = useSource(IS_OWNER);
  const mayHaveFaces = useSource(hasFaces);
  // Someone can be signed in and still have to sign in again. Then the hint at the top and the
  // sign-out button show together.
  const mustSignIn = useSource(mustSignInAgain);
  const actsAsFace = useSource(ACTS_AS_FACE);
  // The spoken name stands in for a missing first name only, and the last name is added to either:
  // spoken "A" and last name "B" give "A B". With none of them it is empty, which also hides the
  // line about acting as a face.
  const name = [profile?.name || spokenName, profile?.lastName].filter(Boolean).join(" ").trim();

  // Whatever isn't "intro" is a screen and returns at once. The intro has no screen to open, so
  // the menu has to be closed here by hand.
  const choose = (id: EntryId) => {
    if (id !== "intro") return open(id);
    mark("intro_open");
    closeDrawer();
    onShowIntro();
  };
  return (
    <>
      <ProfileCard profile={profile} name={name} onPress={() => open("profilebox")} />
      {actsAsFace && name !== "" && (
        <Card
          onPress={() => open("subaccounts")}
          style={[styles.line, { borderColor: c.accent }]}
          testID="drawer-acting-as"
        >
          <Icon name="user" color={c.accent} size={20} />
          <Txt size={FS.sm} weight="600" color={c.accent} style={styles.text}>
            {t("drw_acting_as", { name })}
          </Txt>
          <Icon name="chevron-right" color={c.accent} size={18} />
        </Card>
      )}
      {(!isSignedIn || mustSignIn || profile?.kind === "dev") && (
        <Card onPress={() => open("login")} style={styles.line} testID="drawer-guest-hint">
          <Icon name="lock" color={c.accent} size={20} />
          <View style={styles.text}>
            <Txt size={FS.sm}>{t("drawer_guest_hint")}</Txt>
            <Txt size={FS.sm} weight="700" color={c.accent}>
              {t("mail_sign_in")}
            </Txt>
          </View>
        </Card>
      )}
      {DRAWER.filter(({ ownerOnly }) => !ownerOnly || isOwner).map((group) => (
        <Group key={group.key} group={group} isRecruiter={isRecruiter} onChoose={choose} />
      ))}
      {isSignedIn && (
        <Btn
          variant="ghost"
          block
          title={t("drw_sign_out")}
          onPress={() => {
            mark("signout_click");
            onSignOut();
          }}
          testID="drawer-sign-out"
        />
      )}
      {mayHaveFaces && (
        <Btn
          variant="ghost"
          block
          title={t("drw_faces")}
          onPress={() => open("subaccounts")}
          testID="drawer-subaccounts"
        />
      )}
      <Txt size={FS.cap} dim center>
        {`Trovik ${versionText}`}
      </Txt>
    </>
  );
});

interface GroupProps {
  group: DrawerGroup;
  isRecruiter: boolean;
  onChoose: (id: EntryId) => void;
}

/**
 * A group with no entry left to show draws nothing, not even its title. The title appears for
 * tiles and folds; a "list" comes as bare rows, whatever its titleKey says.
 */
function Group({ group, isRecruiter, onChoose }: GroupProps) {
  const { key, titleKey, kind } = group;
  const sections = sectionsOf(group);
  if (sections.length === 0) return null;
  const title = titleKey && t(titleKey);
  // The recruiter's tile hangs on the key "work": under another key it would silently be gone.
  if (kind === "tiles") {
    return (
      <View style={styles.group}>
        {title && (
          <Txt size={FS.md} weight="800" role="heading" testID={`drawer-grp-${key}`}>
            {title}
          </Txt>
        )}
        <Tiles entries={sections} hasRecruiter={key === "work" && isRecruiter} onChoose={onChoose} />
      </View>
    );
  }
  // The same rows serve the list and the inside of the fold. `last` is reckoned from the entries
  // shown, not from the group's ids, so it stays right when one is left out: of 3 shown, the row
  // with index 2 has it.
  const rows = (
    <MenuCard>
      {sections.map(({ id, icon, titleKey }, index) => (
        <MenuItem
          key={id}
          icon={icon}
          title={t(titleKey)}
          last={index === sections.length - 1}
          onPress={() => onChoose(id)}
          testID={`drawer-tile-${id}`}
        />
      ))}
    </MenuCard>
  );
  if (kind === "list") return rows;
  // Only opening is marked, closing isn't. A fold needs some string for its title, hence the empty
  // one for a group without a titleKey.
  return (
    <Fold
      title={title ?? ""}
      onToggle={(isOpen) => isOpen && mark(`drawer_group_${key}`)}
      testID={`drawer-group-${key}`}
    >
      {rows}
    </Fold>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", gap: 12 },
  text: { flex: 1 },
  group: { gap: 10 },
});
