/*
 * Draws the card that stands first in the menu, from a profile that may be missing and a name that
 * the caller has put together. It keeps no state, and leaves to the caller what a press does.
 */
import { StyleSheet, View } from "react-native";
import type { UserProfile } from "../../account/identify";
import { gram, t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Card, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { pointsText } from "../root/eta";

interface ProfileCardProps {
  profile: UserProfile | null;
  /**
   * When empty, a general title takes its place and the caption above it is left out.
   */
  name: string;
  onPress: () => void;
}

/** Whose app this is, with the points at hand and the days driven in a row. */
export function ProfileCard({ profile, name, onPress }: ProfileCardProps) {
  const c = usePalette();
  const pts = pointsText(profile?.points_balance ?? 0);
  const n = profile?.streak_days ?? 0;
  // A sum with nothing to tell is falsy and gets filtered out, so no dot is left over: an empty
  // points text with 3 days gives the streak alone. With neither, the line isn't drawn.
  const sums = [pts && t("wallet_chip", { pts }), n > 0 && t("streak_chip", { n, days: gram().days(n) })];
  const line = sums.filter(Boolean).join(" · ");
  return (
    <Card onPress={onPress} style={styles.card} testID="drawer-profile">
      <Avatar url={profile?.avatarUrl} name={name} size={44} look="tinted" />
      <View style={styles.texts}>
        {name !== "" && (
          <Txt size={FS.cap} dim>
            {t("drw_profile_cap")}
          </Txt>
        )}
        <Txt size={FS.md} weight="800" numberOfLines={1}>
          {name || t("profile_title")}
        </Txt>
        {line !== "" && (
          <Txt size={FS.sm} dim fit={0.75} testID="drawer-streak">
            {line}
          </Txt>
        )}
      </View>
      <Icon name="chevron-right" color={c.muted} size={20} />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  texts: { flex: 1 },
});
