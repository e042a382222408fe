// Two switches for each category: whether the voice speaks of it by itself, and whether it is listed nearby.
import { CategoryTable, type Column } from "../../drive/CategoryTable";
import { changeSwitches, defPref, list } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { Btn, Card, showDialog, Txt } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { stashCurrent } from "../presets/presetStore";

/** The map's switches are set among the map's own settings. */
const COLUMNS: readonly Column[] = [
  { column: "v", labelKey: "col_voice" },
  { column: "n", labelKey: "col_nearby" },
];

async function reset(): Promise<void> {
  await stashCurrent();
  await changeSwitches(() => Object.fromEntries(list().map((category) => [category.key, defPref(category)])));
}

const askReset = () =>
  showDialog(t("cats_reset"), t("cats_reset_ask"), [
    { text: t("cancel"), style: "cancel" },
    { text: t("cats_reset"), style: "destructive", onPress: () => void reset() },
  ]);

export function CategorySwitches() {
  return (
    <>
      <CategoryTable columns={COLUMNS} />
      <Card>
        <Btn block variant="ghost" title={t("cats_reset")} onPress={askReset} testID="cats-reset" />
        <Txt size={FS.cap} dim>
          {t("cats_reset_hint")}
        </Txt>
      </Card>
    </>
  );
}
