/*
 * Times `t` on a hundred lookups in Armenian, ten of them with a placeholder to fill.
 */
import { test } from "vitest";
import { setLang } from "../core/language";
import { t } from "./engine";

test("the labels of a screen", async ({ bench }) => {
  await setLang("hy");
  await bench("100 texts, every tenth with a number in it", () => {
    for (let n = 0; n < 100; n++) {
      if (n % 10) t("dm_title");
      else t("dur_min", { n });
    }
  }).run();
});
