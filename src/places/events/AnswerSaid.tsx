import { StyleSheet, View } from "react-native";
import { signedIn } from "../../core/account";
import { useSource } from "../../core/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, InSight, type Said, StatusLine } from "../../ui/kit";
import { SP } from "../../ui/theme";

/** Why an answer was not taken, and the way on for who has to sign in first. */
export function AnswerSaid({ said }: { said: Said | null }) {
  const { open } = useNav();
  const isSignedIn = useSource(signedIn);
  if (!said) return null;
  return (
    <InSight when>
      <View style={styles.lines}>
        <StatusLine {...said} testID="event-said" />
        {!isSignedIn && <Btn block title={t("ev_login_btn")} onPress={() => open("profilebox")} />}
      </View>
    </InSight>
  );
}

const styles = StyleSheet.create({ lines: { gap: SP.s2 } });
