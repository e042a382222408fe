/*
 * Picks the recorded drive that the simulated phone plays, its pace and whether it has a signal. A
 * press tells the player and writes the same value to a state outside the component, from which
 * the controls are drawn. Starting a drive also calls startOver, so that the trip begins anew with
 * it.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { lang } from "../../../core/language";
import { createState } from "../../../core/state";
import { useSource } from "../../../core/useSource";
import { t } from "../../../i18n/engine";
import type { SimulatedPhone } from "../../../platform/simulatedPhone.types";
import { startOption } from "../../../platform/startOption";
import { Chip, ChipRow, Seg } from "../../../ui/kit";
import { type Palette, SP } from "../../../ui/theme";
import { startOver } from "./trip";

const START_PACE = Number(startOption("speed") ?? 4);
/**
 * A start option between 1 and 16 takes the middle place: 8 gives 1, 8, 16. Any other, also one
 * that is no number, leaves 4 there, so the three stay different and can serve as keys.
 */
const PACES = [1, START_PACE > 1 && START_PACE < 16 ? START_PACE : 4, 16];
const TUNNEL = { ru: "Туннель", en: "Tunnel", th: "อุโมงค์" };

/** The drive goes on when the page is closed, and so does what is known of it. */
const choice = createState({
  id: startOption("drive"),
  pace: START_PACE,
  hasSignal: true,
});

type Player = SimulatedPhone["drive"];

async function play(player: Player, id: string): Promise<void> {
  // A new drive does not begin paused: 0 becomes 1, and so does NaN from a start option that is no
  // number.
  const pace = choice.read().pace || 1;
  // Set before the await, so that the chip lights up without waiting for the player.
  choice.set({ id, pace, hasSignal: true });
  await player.play(id, { speed: pace });
  // Has to follow the await: startOver marks the next position as the first of another drive, and
  // called earlier it could mark a late one of the old drive.
  startOver();
}

/** Which recorded drive the simulated phone is on, and how it goes. */
export function DriveChoice({ player, c }: { player: Player; c: Palette }) {
  const { id, pace, hasSignal } = useSource(choice);
  const [drives, setDrives] = useState<Awaited<ReturnType<Player["list"]>>>([]);
  useEffect(() => {
    void player.list().then(setDrives);
    // With nothing chosen yet, a drive is started here. When the page is opened again the id is
    // still known, and the running drive is left alone.
    if (!choice.read().id) void play(player, "coast");
  }, [player]);

  return (
    <>
      <ChipRow>
        {drives.map((drive) => (
          <Chip
            key={drive.id}
            c={c}
            label={drive.name[lang()]}
            on={drive.id === id}
            onPress={() => play(player, drive.id)}
            testID={`drive-${drive.id}`}
          />
        ))}
      </ChipRow>
      <View style={styles.row}>
        <View style={styles.pace}>
          <Seg
            c={c}
            items={[
              { key: "0", label: t("adc_pause") },
              ...PACES.map((each) => ({ key: `${each}`, label: `× ${each}` })),
            ]}
            value={`${pace}`}
            onChange={(key) => {
              player.pace(Number(key));
              choice.set({ ...choice.read(), pace: Number(key) });
            }}
            testID="pace"
          />
        </View>
        <Chip
          c={c}
          label={TUNNEL[lang()]}
          on={!hasSignal}
          onPress={() => {
            player.signal(!hasSignal);
            choice.set({ ...choice.read(), hasSignal: !hasSignal });
          }}
          testID="tunnel"
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  pace: { flex: 1 },
});
