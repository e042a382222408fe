/*
 * Draws the round button that opens the navigation drawer, with the account's picture in it. The
 * profile comes from the account store, so the button follows a change of name or picture. Without
 * a picture to show, the initial stands in.
 */
import { StyleSheet } from "react-native";
import * as me from "../../account/me";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Tap, Txt } from "../../ui/kit";
import { edgeOf, FS, LIFT, usePalette } from "../../ui/theme";
import { ResilientImage } from "../../ui/widgets/ResilientImage";

/**
 * The picture is 2 smaller, 56 in 58, which leaves room for the border of 1 on either side.
 */
const SIZE = 58;

/** Opens the menu; it shows whose app this is. */
export function MenuButton() {
  const c = usePalette();
  const profile = useSource(me);
  const { openDrawer } = useNav();
  // Takes the first character of the joined names. With only a last name "Lee" it is "L"; with no
  // profile or no names the joined text is empty, nothing is taken from it, and the default "?"
  // steps in.
  const [initial = "?"] = [profile?.name, profile?.lastName].filter(Boolean).join(" ");
  return (
    <Tap
      label={t("menu_btn")}
      onPress={openDrawer}
      hitSlop={6}
      testID="menu"
      style={[styles.circle, { backgroundColor: c.card, borderColor: edgeOf(c) }]}
    >
      <ResilientImage
        uri={profile?.avatarUrl}
        style={styles.picture}
        fallbackComponent={
          <Txt size={FS.md} weight="800" color={c.accent}>
            {initial.toUpperCase()}
          </Txt>
        }
      />
    </Tap>
  );
}

const styles = StyleSheet.create({
  circle: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    borderWidth: 1,
    alignItems: "center",
    justifyContent: "center",
    boxShadow: LIFT.button,
  },
  picture: { width: SIZE - 2, height: SIZE - 2, borderRadius: SIZE / 2 },
});
