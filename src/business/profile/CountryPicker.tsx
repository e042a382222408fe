/*
 * Lets somebody choose a country in two steps inside one sheet, whose buttons change from regions
 * to the countries of the chosen region.
 */
import { useState } from "react";
import { t } from "../../i18n/engine";
import { Btn, Sheet } from "../../ui/kit";
import { MACRO_REGIONS, REGIONS } from "../data/regions";

interface CountryPickerProps {
  open: boolean;
  title: string;
  onClose: () => void;
  onSelect: (country: string) => void;
}

/** First the region, then one of its countries. */
export function CountryPicker({ open, title, onClose, onSelect }: CountryPickerProps) {
  // Null while the regions are shown. The reset below runs during drawing, and its check of the
  // region is what ends it: once null is set, the next pass skips it.
  const [region, setRegion] = useState<string | null>(null);
  // It always opens at the regions.
  if (!open && region) setRegion(null);
  return (
    <Sheet open={open} title={region ? `${title}: ${region}` : title} onClose={onClose}>
      {region && (
        <Btn
          block
          variant="ghost"
          title={t("biz_region_back")}
          onPress={() => setRegion(null)}
          testID="region-back"
        />
      )}
      {(region ? (REGIONS[region] ?? []) : MACRO_REGIONS).map((name) => (
        <Btn
          key={name}
          block
          variant="soft"
          title={name}
          onPress={() => {
            // The first press goes one step deeper and leaves the sheet open. The second reports
            // the country and then closes.
            if (!region) return setRegion(name);
            onSelect(name);
            onClose();
          }}
        />
      ))}
    </Sheet>
  );
}
