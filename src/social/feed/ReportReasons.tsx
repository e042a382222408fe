/*
 * Draws a button for each reason and hands the chosen one to the caller, which does the sending.
 */
import { t } from "../../i18n/engine";
import { Btn, Txt } from "../../ui/kit";
import { FS } from "../../ui/theme";
import type { ReportReason } from "./api";

/**
 * The order is that of the buttons. Each value also completes a text key, as "spam" gives
 * sf_reason_spam.
 */
const REASONS: readonly ReportReason[] = ["spam", "abuse", "illegal", "other"];

interface ReportReasonsProps {
  disabled: boolean;
  onChoose: (reason: ReportReason) => void;
}

/** What is wrong with a post or a comment. */
export function ReportReasons({ disabled, onChoose }: ReportReasonsProps) {
  return (
    <>
      <Txt size={FS.sm} dim>
        {t("sf_report_title")}
      </Txt>
      {REASONS.map((reason) => (
        <Btn
          key={reason}
          block
          left
          title={t(`sf_reason_${reason}`)}
          disabled={disabled}
          onPress={() => onChoose(reason)}
          testID={`reason-${reason}`}
        />
      ))}
    </>
  );
}
