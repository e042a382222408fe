// Offers a newer version of the app while the car stands.
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { isOccupied } from "../../map/isOccupied";
import { Btn, Card, Pair, ProgressBar, Txt } from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";
import { coversMap } from "../search/search";
import * as selfUpdate from "../update/selfUpdate";

/** It can wait: whatever the user opens over the map has the room. */
export function UpdateCard() {
  // All sources are read before the early return, since hooks must run in the same order on every
  // render. An update alone is not enough: an open search or an occupied map hides the card, and
  // it comes back afterwards if the update is still there.
  const c = usePalette();
  const update = useSource(selfUpdate.updateInfo);
  const isSearching = useSource(coversMap);
  const isBusy = useSource(isOccupied);
  if (!update || isSearching || isBusy) return null;
  return (
    <Card style={{ borderColor: c.accent }} testID="upd-card">
      <Txt weight="700" numberOfLines={2}>
        {[t("upd_driving_title"), update.version].filter(Boolean).join(" ")}
      </Txt>
      <Progress />
    </Card>
  );
}

/**
 * The buttons are there only when nothing is under way, so a second download cannot be started
 * from here.
 */
function Progress() {
  const { phase, pct, mb } = useSource(selfUpdate.dlState);
  // A negative pct means the share is not known: the text then gives megabytes and the bar is left
  // out. A pct of 0 already shows the bar, and 45 fills it to 0.45.
  if (phase === "downloading") {
    return (
      <>
        <Txt size={FS.sm} dim testID="upd-progress">
          {pct >= 0 ? t("upd_dl_pct", { p: pct }) : t("upd_dl_mb", { m: mb })}
        </Txt>
        {pct >= 0 && <ProgressBar share={pct / 100} height={10} label={t("upd_driving_title")} />}
      </>
    );
  }
  if (phase === "installing") {
    return (
      <Txt size={FS.sm} dim>
        {t("upd_dl_install")}
      </Txt>
    );
  }
  // Reached in every other phase, "failed" among them. A failure changes only the line of text and
  // keeps both buttons, so the user can try again or put it off.
  return (
    <>
      <Txt size={FS.sm} dim>
        {t(phase === "failed" ? "upd_dl_fail" : "upd_apk_sub")}
      </Txt>
      <Pair>
        <Btn
          block
          variant="primary"
          title={t("upd_btn")}
          onPress={() => void selfUpdate.open()}
          testID="upd-go"
        />
        <Btn block title={t("upd_later")} onPress={() => void selfUpdate.later()} testID="upd-later" />
      </Pair>
    </>
  );
}
