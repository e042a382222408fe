import { useEffect, useEffectEvent } from "react";
import { StyleSheet } from "react-native";
import Animated, {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withSpring,
  withTiming,
} from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { t } from "../../i18n/engine";
import { Txt } from "../../ui/kit";
import { FS, LAYER, type Palette, R, SP, usePalette } from "../../ui/theme";
import { MedalPicture } from "../voice/MedalPicture";

interface MedalToastProps {
  /** The kilometres that it is for. */
  km: number;
  /** From the foot of the screen. */
  bottom: number;
  /** It has gone by itself. */
  onDone: () => void;
  c?: Palette;
}

/** A medal reached on the way: it springs up, wobbles and fades. Another one needs another key. */
export function MedalToast({ km, bottom, onDone, c: own }: MedalToastProps) {
  const c = usePalette(own);
  const scale = useSharedValue(0);
  const turnDeg = useSharedValue(0);
  const opacity = useSharedValue(1);
  const end = useEffectEvent(onDone);

  useEffect(() => {
    scale.value = withSpring(1, { damping: 7, stiffness: 180 });
    turnDeg.value = withDelay(
      350,
      withSequence(
        withTiming(-9, { duration: 140 }),
        withTiming(8, { duration: 180 }),
        withTiming(-5, { duration: 160 }),
        withTiming(0, { duration: 160 }),
      ),
    );
    const tell = () => end();
    // How long it stays is no motion: a phone whose animations are switched off would leave it out.
    opacity.value = withDelay(
      2600,
      withTiming(0, { duration: 400 }, (isOver) => {
        if (isOver) scheduleOnRN(tell);
      }),
      ReduceMotion.Never,
    );
  }, [scale, turnDeg, opacity]);

  const motion = useAnimatedStyle(() => ({
    opacity: opacity.value,
    transform: [{ scale: scale.value }, { rotate: `${turnDeg.value}deg` }],
  }));
  return (
    <Animated.View
      testID="medal-toast"
      style={[styles.badge, { bottom, backgroundColor: c.card, borderColor: c.line }, motion]}
    >
      <MedalPicture size={64} />
      <Txt c={c} size={FS.sm} weight="800">
        {t("medal_km", { km })}
      </Txt>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: "absolute",
    left: SP.s3,
    zIndex: LAYER.toast,
    elevation: LAYER.toast,
    alignItems: "center",
    paddingHorizontal: SP.s2,
    paddingBottom: 6,
    borderWidth: 1,
    borderRadius: R.md + 2,
    // The map beneath it stays within reach.
    pointerEvents: "none",
  },
});
