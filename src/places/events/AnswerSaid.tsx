import { StyleSheet, View } from "react-native";
import { mustSignIn } from "../../account/me";
import { SignInBtn } from "../../account/signIn/SignInBtn";
import { useSource } from "../../core/useSource";
import { t } from "../../i18n/engine";
import { InSight, type Said, StatusLine } from "../../ui/kit";
import { SP } from "../../ui/theme";

/** Why an answer was not taken, and the way on for who has to sign in first. */
export function AnswerSaid({ said, onSignedIn }: { said: Said | null; onSignedIn: () => void }) {
  const isGuest = useSource(mustSignIn);
  if (!said) return null;
  return (
    <InSight when>
      <View style={styles.lines}>
        <StatusLine {...(isGuest ? { ...said, text: t("ev_rsvp_login") } : said)} testID="event-said" />
        {isGuest && <SignInBtn title={t("ev_login_btn")} onSignedIn={onSignedIn} />}
      </View>
    </InSight>
  );
}

const styles = StyleSheet.create({ lines: { gap: SP.s2 } });
