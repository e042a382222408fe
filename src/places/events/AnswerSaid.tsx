import { mustSignIn } from "../../account/me";
import { SendSaid } from "../../account/signIn/SendSaid";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import type { Said } from "../../ui/kit";

/** Why an answer was not taken, and the way on for who has to sign in first. */
export function AnswerSaid({ said, onSignedIn }: { said: Said | null; onSignedIn: () => void }) {
  const isGuest = useSource(mustSignIn);
  const its: typeof said = said && isGuest ? { text: t("ev_rsvp_login"), tone: "danger" } : said;
  return <SendSaid said={its} onSignedIn={onSignedIn} testID="event-said" />;
}
