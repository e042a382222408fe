/*
 * Chooses the point the ad is tied to, the radius around it and what triggers it. The point comes
 * from the business or from the map picker, and both ways end in the same kind of wizard.edit
 * patch. The reach line reads an estimate that the wizard keeps in its state next to the form.
 */
import { useState } from "react";
import { useSource } from "../../../core/screens/useSource";
import { t } from "../../../i18n/engine";
import { MapPickerModal } from "../../../map/picker/MapPickerModal";
import { CatPicker } from "../../../places/CatPicker";
import { Btn, Card, Chips, Labelled, Pair, Seg, Txt } from "../../../ui/kit";
import { FS } from "../../../ui/theme";
import { businessPoint } from "../../data/businessPoint";
import { type StepProps, useForm } from "./useForm";

const RADII_M = [300, 500, 1000, 2000, 3000, 5000];
const TRIGGERS = ["place", "poi"] as const;

/**
 * 500 reads as metres and 3000 as 3 km; the argument is in metres throughout.
 */
const distance = (radiusM: number): string =>
  radiusM < 1000 ? t("adc_m", { n: radiusM }) : t("adc_km", { n: radiusM / 1000 });

/**
 * A new point resets placeRef in the same edit, so a reference made for the earlier point does not
 * stay with it. The five decimals are for display; the form keeps the numbers as they came.
 */
export function WhereStep({ wizard }: StepProps) {
  const { point, radius, trig, trigCat } = useForm(wizard);
  const business = useSource(businessPoint);
  const [isPicking, setPicking] = useState(false);
  return (
    <>
      <Card>
        <Labelled caption={t("adc_where_point")}>
          <Txt testID="wizard-point">
            {point ? `${point.lat.toFixed(5)}, ${point.lon.toFixed(5)}` : t("adc_no_point")}
          </Txt>
          <Pair>
            {business && (
              <Btn
                block
                icon="briefcase"
                title={t("adc_point_biz")}
                onPress={() => wizard.edit({ point: business, placeRef: null })}
                testID="wizard-point-biz"
              />
            )}
            <Btn
              block
              icon="map"
              title={t("adc_point_map")}
              onPress={() => setPicking(true)}
              testID="wizard-point-map"
            />
          </Pair>
        </Labelled>
        <Labelled caption={t("adc_radius")}>
          <Chips
            items={RADII_M.map((each) => ({ key: String(each), label: distance(each) }))}
            value={String(radius)}
            onChange={(next) => wizard.edit({ radius: Number(next) })}
            testID="wizard-radius"
          />
        </Labelled>
        <ReachLine wizard={wizard} />
      </Card>
      <Card>
        <Labelled caption={t("adc_trig")}>
          <Seg
            items={TRIGGERS.map((key) => ({ key, label: t(`adc_trig_${key}`) }))}
            value={trig}
            onChange={(next) => wizard.edit({ trig: next })}
            testID="wizard-trig"
          />
        </Labelled>
        {trig === "poi" && (
          <Labelled caption={t("adc_trig_cat")}>
            <CatPicker
              title={t("adc_trig_cat")}
              value={trigCat}
              onChange={(next) => wizard.edit({ trigCat: next })}
              testID="wizard-cat"
            />
          </Labelled>
        )}
      </Card>
      <MapPickerModal
        open={isPicking}
        onClose={() => setPicking(false)}
        onSelect={(_address, _city, lat, lon) => {
          // Compared with undefined because 0 is a valid coordinate and would fail a truth test. A
          // pick without coordinates changes nothing in the form.
          if (lat !== undefined && lon !== undefined) wizard.edit({ point: { lat, lon }, placeRef: null });
        }}
      />
    </>
  );
}

/**
 * An n of 0 counts as known. Without a reach, without n or with few set, the line falls back to
 * the adc_reach_few text.
 */
function ReachLine({ wizard }: StepProps) {
  const reach = useSource(wizard, (state) => state.reach);
  const isKnown = reach?.n !== undefined && !reach.few;
  return (
    <Txt size={FS.sm} dim testID="wizard-reach">
      {isKnown ? t("adc_reach_n", { d: reach.days ?? 0, n: reach.n ?? 0 }) : t("adc_reach_few")}
    </Txt>
  );
}
