// What the voice speaks of by itself, what is listed nearby, and which warnings are heard.
import { useEffect, useState } from "react";
import { mark } from "../../core/featureMarks";
import { useSource } from "../../core/screens/useSource";
import { categoryList, load } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { type CamMode, camMode, getCamMode, getSpdWarn, spdWarn } from "../../nav/warningChoices";
import { Card, Heading, Labelled, Seg, Txt, useIsSheetOpen } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { AutostartCard } from "../general/AutostartCard";
import { useRead } from "../useRead";
import { CategorySwitches } from "./CategorySwitches";

/**
 * Also the order of the choices on the screen.
 */
const CAM_MODES: readonly CamMode[] = ["off", "over", "all"];
const RETRY_MS = 10_000;

export function ListenScreen() {
  const hasCategories = useSource(categoryList, (all) => all.length > 0);
  // Asks only while the list is empty, and stops by itself once categories arrive.
  const hasTried = useRetry(!hasCategories);
  // Both choices are read before anything is drawn, so the switches do not start on a value that
  // nobody chose.
  const isRead = useRead(() => Promise.all([getCamMode(), getSpdWarn()]));
  // The loading text stands until the choices are read and the categories have either come or been
  // asked for once. After a first answer without categories the next line shows the network text
  // instead, while the asking goes on behind it.
  if (!isRead || (!hasCategories && !hasTried)) return <Instead text={t("loading")} />;
  if (!hasCategories) return <Instead text={t("net_glitch")} />;
  return (
    <>
      <Txt size={FS.sm}>{t("listen_hint")}</Txt>
      <Txt size={FS.sm} weight="700">
        {t("listen_map_moved")}
      </Txt>
      <CategorySwitches />
      <Warnings />
      <Heading title={t("trip_section")} />
      <AutostartCard />
    </>
  );
}

/** While the categories are missing: asks for them again, as long as somebody waits. Tells of the first answer. */
function useRetry(isMissing: boolean): boolean {
  // Closing the sheet ends the asking, and opening it again starts with a request at once.
  const isOpen = useIsSheetOpen();
  // Not set back to false, so later tries do not bring the loading text back.
  const [hasTried, setTried] = useState(false);
  useEffect(() => {
    if (!isMissing || !isOpen) return;
    const ask = () => void load().then(() => setTried(true));
    ask();
    // The interval first fires after ten seconds, hence the direct call before it.
    const timer = setInterval(ask, RETRY_MS);
    // Runs when the sheet closes, the categories come or the screen goes, so that no two timers
    // run side by side.
    return () => clearInterval(timer);
  }, [isMissing, isOpen]);
  return hasTried;
}

/**
 * The polite live region lets a screen reader tell when the loading text gives way to the network
 * one.
 */
const Instead = ({ text }: { text: string }) => (
  <Card testID="no-categories">
    <Txt dim aria-live="polite">
      {text}
    </Txt>
  </Card>
);

/**
 * Neither row holds state: a tap marks the choice, as in "cam_mode_over", and writes it, and the
 * segment follows the source.
 */
function Warnings() {
  return (
    <>
      <Heading title={t("cam_section")} />
      <Card>
        <Labelled caption={t("cam_row_label")} note={t("cam_hint")}>
          <Seg
            items={CAM_MODES.map((key) => ({ key, label: t(`cam_${key}`) }))}
            value={useSource(camMode.source)}
            onChange={(mode) => {
              mark(`cam_mode_${mode}`);
              void camMode.write(mode);
            }}
            testID="cam-mode"
          />
        </Labelled>
      </Card>
      <Heading title={t("spd_section")} />
      <Card>
        <Labelled caption={t("spd_row_label")} note={t("spd_hint")}>
          <Seg
            items={[
              { key: "off", label: t("spd_off") },
              { key: "on", label: t("spd_on") },
            ]}
            value={useSource(spdWarn.source)}
            onChange={(choice) => {
              mark(`spd_warn_${choice}`);
              void spdWarn.write(choice);
            }}
            testID="spd-warn"
          />
        </Labelled>
      </Card>
    </>
  );
}
