import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Btn, Card, IconBtn, Tap, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";

interface FaceProps {
  title: string;
  sub?: string | undefined;
  avatar?: string | undefined;
  /** It is the one in use. */
  active: boolean;
  disabled?: boolean;
  onSwitch: () => void;
  onDelete?: (() => void) | undefined;
  tid?: string;
}

/** One face of the account, to act as it. */
export function Face({ title, sub, avatar, active, disabled, onSwitch, onDelete, tid }: FaceProps) {
  const c = usePalette();
  // A new face has nothing but its name, which then gets the room of both.
  const second = sub === title ? undefined : sub;
  return (
    <Card style={[styles.face, active && [styles.active, { borderColor: c.accent }]]}>
      <Tap disabled={active || disabled} onPress={onSwitch} style={styles.who} testID={tid}>
        <Avatar url={avatar} name={title} size={44} look="accent" />
        <View style={styles.texts}>
          <Txt weight="700" numberOfLines={second ? 1 : 2}>
            {title}
          </Txt>
          {second && (
            <Txt size={FS.sm} dim numberOfLines={1}>
              {second}
            </Txt>
          )}
        </View>
      </Tap>
      {active ? (
        <Txt size={FS.sm} weight="600" color={c.accent}>
          {t("sub_here")}
        </Txt>
      ) : (
        <>
          <Btn title={t("sub_switch")} disabled={disabled} onPress={onSwitch} />
          {onDelete && (
            <IconBtn
              icon="x"
              label={t("sub_del")}
              disabled={disabled}
              onPress={onDelete}
              style={styles.delete}
            />
          )}
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  face: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  // As large as the others with their thinner line.
  active: { borderWidth: 2, padding: SP.s4 - 1 },
  who: { flex: 1, flexDirection: "row", alignItems: "center", gap: SP.s3 },
  texts: { flex: 1 },
  // Its cross, not the circle around it, stands in line with the content.
  delete: { marginHorizontal: -SP.s3 },
});
