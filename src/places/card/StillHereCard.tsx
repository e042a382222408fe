/*
 * Asks whether a place still exists and sends the yes or no. It starts from the state in the card;
 * after an answer the reply of the server takes over, together with the answer just given. The
 * chosen button is drawn as primary, and both are disabled while an answer is on its way.
 */
import { useState } from "react";
import { failed } from "../../core/asking/server";
import { t } from "../../i18n/engine";
import { Btn, Card, Pair, StatusLine, Txt, usePress } from "../../ui/kit";
import { usePalette } from "../../ui/theme";
import { fsqMark, type StillHere } from "../api";

/** Asks whoever is near whether the place still exists. */
export function StillHereCard({ poiId, known }: { poiId: string; known: StillHere }) {
  const c = usePalette();
  const [answered, setAnswered] = useState<StillHere | null>(null);
  // Once there is an answer, a card loaded later no longer changes what is shown here.
  const { stale, mine } = answered ?? known;
  const { isBusy, said, run } = usePress(mine);
  const answer = (its: "yes" | "no") =>
    run(async () => {
      const reply = await fsqMark(poiId, its);
      // Returns before the state is set, so the button chosen before stays marked.
      if (failed(reply)) return { text: t("place_fsq_err"), tone: "danger" };
      // The two fields after the spread win over any of the same name in the reply. `stale` is
      // worked out from `batch`: 1 gives false, anything else gives true. `mine` is the answer
      // that was just sent.
      setAnswered({ ...reply.state, stale: reply.state.batch !== 1, mine: its });
      return { text: t(`place_fsq_said_${its}`), tone: "good" };
    });
  // A plain function that returns an element, not a component: it is called in place and must hold
  // no hooks.
  const button = (its: "yes" | "no") => (
    <Btn
      block
      title={t(`place_fsq_${its}`)}
      variant={mine === its ? "primary" : "soft"}
      disabled={isBusy}
      onPress={() => void answer(its)}
      testID={`place-still-${its}`}
    />
  );
  return (
    <Card>
      {stale && (
        <Txt weight="600" color={c.danger}>
          {t("place_fsq_stale")}
        </Txt>
      )}
      <Txt weight="700">{t("place_fsq_q")}</Txt>
      <Pair>
        {button("yes")}
        {button("no")}
      </Pair>
      <StatusLine {...said} testID="place-still-said" />
    </Card>
  );
}
