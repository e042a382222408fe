import { t } from "../../i18n/engine";
import { Btn, Pair } from "../../ui/kit";
import type { EventCard } from "./api";
import { isAnswer } from "./data/answers";

interface AnswerButtonsProps {
  me: EventCard["me"];
  disabled: boolean;
  onPress: (state: "going" | "maybe") => void;
}

export const AnswerButtons = ({ me, disabled, onPress }: AnswerButtonsProps) => (
  <Pair>
    <Btn
      block
      icon="check"
      variant={isAnswer(me, "going") ? "primary" : "soft"}
      title={t("ev_going")}
      disabled={disabled}
      onPress={() => onPress("going")}
      testID="event-going"
    />
    <Btn
      block
      icon="star"
      variant={isAnswer(me, "maybe") ? "primary" : "soft"}
      title={t("ev_maybe")}
      disabled={disabled}
      onPress={() => onPress("maybe")}
      testID="event-maybe"
    />
  </Pair>
);
