import { t } from "../../i18n/engine";
import { Btn, Pair } from "../../ui/kit";
import type { EventCard } from "./api";
import { isAnswer } from "./data/answers";

interface AnswerButtonsProps {
  me: EventCard["me"];
  disabled: boolean;
  onPress: (state: "going" | "maybe") => void;
}

/** The second of two quick touches must not take an answer back, so a button that would is another one. */
export const AnswerButtons = ({ me, disabled, onPress }: AnswerButtonsProps) => (
  <Pair>
    <Btn
      key={`going ${isAnswer(me, "going")}`}
      block
      icon="check"
      variant={isAnswer(me, "going") ? "primary" : "soft"}
      title={t("ev_going")}
      disabled={disabled}
      onPress={() => onPress("going")}
      testID="event-going"
    />
    <Btn
      key={`maybe ${isAnswer(me, "maybe")}`}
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
