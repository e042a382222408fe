import { useEffect, useEffectEvent } from "react";
import { StyleSheet, View } from "react-native";
import Animated, {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { t } from "../../i18n/engine";
import { Txt } from "../../ui/kit";
import { FS, LAYER, type Palette, R, SP, usePalette } from "../../ui/theme";

interface AutoSwitchToastProps {
  /** What the user most likely drives. */
  veh: string;
  /** From the foot of the screen. */
  bottom: number;
  /** It has gone by itself. */
  onDone: () => void;
  c?: Palette;
}

const RISE = 8;

/** Tells that the route is now one for driving: whoever walks does not move so fast. */
export function AutoSwitchToast({ veh, bottom, onDone, c: own }: AutoSwitchToastProps) {
  const c = usePalette(own);
  const opacity = useSharedValue(0);
  const below = useSharedValue(RISE);
  const end = useEffectEvent(onDone);

  useEffect(() => {
    const tell = () => end();
    below.value = withTiming(0, { duration: 220 });
    // How long it stays is no motion: a phone whose animations are switched off would leave it out.
    opacity.value = withSequence(
      ReduceMotion.Never,
      withTiming(1, { duration: 220 }),
      withDelay(
        3430,
        withTiming(0, { duration: 350 }, (isOver) => {
          if (isOver) scheduleOnRN(tell);
        }),
      ),
    );
  }, [opacity, below]);

  const motion = useAnimatedStyle(() => ({
    opacity: opacity.value,
    transform: [{ translateY: below.value }],
  }));
  return (
    <View style={[styles.place, { bottom }]}>
      <Animated.View
        testID="auto-switch-toast"
        style={[styles.pill, { backgroundColor: c.card, borderColor: c.line }, motion]}
      >
        <Txt c={c} size={FS.sm} weight="700" center aria-live="polite">
          {t("auto_switch_toast", { veh: t(veh === "moto" ? "veh_moto" : "veh_car") })}
        </Txt>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  place: {
    position: "absolute",
    left: SP.s3,
    right: SP.s3,
    zIndex: LAYER.toast,
    elevation: LAYER.toast,
    alignItems: "center",
    // The map beneath it stays within reach.
    pointerEvents: "none",
  },
  pill: { paddingHorizontal: 14, paddingVertical: SP.s2, borderWidth: 1, borderRadius: R.md },
});
