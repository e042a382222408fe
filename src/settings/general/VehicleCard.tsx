/*
 * Shows a car and a motorcycle as two radio tiles and hands the pressed one on as the user's
 * vehicle. The choice is not kept here: the tiles read it from `vehicleChoice`, while a press goes
 * to `pickVehicleInSettings`, so the mark moves when that source changes.
 */
import { Image, StyleSheet, View } from "react-native";
import car from "../../../assets/ui/veh-car.webp";
import moto from "../../../assets/ui/veh-moto.webp";
import { useSource } from "../../core/screens/useSource";
import { pickVehicleInSettings, vehicleChoice } from "../../drive/vehicle";
import { t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Card, Heading, Tap, Txt } from "../../ui/kit";
import { R, SP, usePalette } from "../../ui/theme";

const VEHICLES = [
  { key: "car", titleKey: "veh_car", picture: car },
  { key: "moto", titleKey: "veh_moto", picture: moto },
] as const;

interface VehicleCardProps {
  /** The app is dark now. */
  dark: boolean;
  /**
   * Called once the pick has resolved; a pick that rejects does not get here.
   */
  onChanged: () => void;
}

/** What the user drives; walking and cycling are chosen with a route. */
export function VehicleCard({ dark, onChanged }: VehicleCardProps) {
  const c = usePalette();
  const chosen = useSource(vehicleChoice);
  return (
    <Card>
      <Heading title={t("lbl_vehicle")} />
      <View role="radiogroup" style={styles.tiles}>
        {VEHICLES.map(({ key, titleKey, picture }) => {
          // A choice that is neither of the two keys leaves both tiles unmarked.
          const isChosen = key === chosen;
          // Both looks take up 2 on each side, as a border of 2 or as a border of 1 with a margin
          // of 1. Without that margin the picture and the title would shift when the choice
          // changes.
          const look = isChosen
            ? { borderWidth: 2, borderColor: c.accent, backgroundColor: dark ? "#222834" : "#ffffff" }
            : { borderWidth: 1, borderColor: c.line, backgroundColor: c.card2, margin: 1 };
          return (
            <Tap
              key={key}
              role="radio"
              aria-checked={isChosen}
              onPress={() => void pickVehicleInSettings(key).then(onChanged)}
              style={styles.tile}
              testID={`vehicle-${key}`}
            >
              <View style={[styles.frame, look]}>
                <Image source={picture} resizeMode="cover" style={styles.picture} />
                <Txt
                  weight={isChosen ? "800" : "600"}
                  color={isChosen ? c.accent : c.ink}
                  center
                  style={styles.title}
                >
                  {t(titleKey)}
                </Txt>
              </View>
              {isChosen && (
                <View style={[styles.badge, { backgroundColor: c.accent }]}>
                  <Icon name="check" color={c.accentInk} size={14} />
                </View>
              )}
            </Tap>
          );
        })}
      </View>
    </Card>
  );
}

/**
 * A third of the badge hangs over the corner of its tile: 22 / 3 is about 7.3 up and to the right.
 * Half of it, 11, as the radius makes it a circle.
 */
const BADGE = 22;

/**
 * `overflow` cuts the picture to the round corners of the frame. The badge therefore stands beside
 * the frame in the tile, not inside it, where its overhanging part would be cut off too.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: "row", gap: SP.s3 },
  tile: { flex: 1 },
  frame: { borderRadius: R.md, overflow: "hidden" },
  picture: { width: "100%", height: 72 },
  title: { paddingVertical: SP.s2 },
  badge: {
    position: "absolute",
    top: -BADGE / 3,
    right: -BADGE / 3,
    width: BADGE,
    height: BADGE,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: BADGE / 2,
  },
});
