import { t } from "../i18n/engine";
import { Card, Txt } from "../ui/kit";
import { FS, usePalette } from "../ui/theme";

/** Stands for a screen that is not built yet, and says so. */
export function ComesLater() {
  const c = usePalette();
  return (
    <Card>
      <Txt size={FS.md} weight="700">
        {t("comes_later")}
      </Txt>
      <Txt size={FS.sm} color={c.muted}>
        {t("comes_later_hint")}
      </Txt>
    </Card>
  );
}
