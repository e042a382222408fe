import { useState } from "react";
import { ask } from "../../account/push";
import { failed } from "../../core/asking/server";
import { mark } from "../../core/featureMarks";
import { signedIn } from "../../core/who/account";
import { sameAccount } from "../../core/who/accountState";
import { t } from "../../i18n/engine";
import { usePress } from "../../ui/kit";
import { type AnswerState, type EventCard, rsvp, rsvpFailText } from "./api";
import { isAnswer } from "./data/answers";

type Answer = Exclude<EventCard["me"], undefined>;

interface AnswerOptions {
  id: string;
  /** The answer so far. */
  me: Answer | undefined;
  onAnswered: (card: EventCard) => void;
  /** The server may have taken the answer all the same, or knows something that is not shown here. */
  onRefused: () => void;
}

/** For the buttons with which people say that they come. */
export function useAnswer({ id, me, onAnswered, onRefused }: AnswerOptions) {
  const { isBusy, said, run, hush } = usePress();
  const [wanted, setWanted] = useState<Answer | null>(null);

  const send = (state: AnswerState, showMe: boolean) =>
    run(async () => {
      if (!signedIn.read()) return { text: t("ev_rsvp_login"), tone: "danger" };
      setWanted({ state, showMe });
      const isSame = sameAccount();
      const reply = await rsvp(id, state, showMe);
      if (!isSame()) return null;
      if (failed(reply)) {
        onRefused();
        return { text: rsvpFailText(reply), tone: "danger" };
      }
      onAnswered(reply);
      if (state === "going") {
        // Reminders shall arrive.
        void ask();
        mark("event_join");
      }
      return null;
    });

  const isAsWanted = wanted && isAnswer(me, wanted.state) && (me?.showMe ?? false) === wanted.showMe;
  return {
    isBusy,
    // Its reply was lost, but it got through.
    said: isAsWanted ? null : said,
    hush,
    /** The same answer again takes it back. */
    press: (state: "going" | "maybe") => void send(isAnswer(me, state) ? "none" : state, me?.showMe ?? false),
    setShown: (showMe: boolean) => void send(me?.state ?? "none", showMe),
  };
}
