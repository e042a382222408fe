import { t } from "../../i18n/engine";
import { Btn, Card, Txt } from "../../ui/kit";

/** In place of a list that did not load. */
export function Failed({ text, onRetry }: { text: string; onRetry: () => void }) {
  return (
    <Card testID="jobs-failed">
      <Txt dim>{text}</Txt>
      <Btn title={t("job_retry")} onPress={onRetry} testID="jobs-retry" />
    </Card>
  );
}
