// The mark rises into its place, and a runner sweeps along the foot of the screen, while the app starts.
import { type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import { StyleSheet, useWindowDimensions, View } from "react-native";
import Animated, {
  Easing,
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { t } from "../../i18n/engine";
import { useInsets } from "../../platform/insets";
import { Tap, Txt, useBack } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { Logo } from "./Logo";

/**
 * The opacity animation and the timer behind onDone both take this long, so the owner is told just
 * when nothing is left to see.
 */
const FADE_MS = 220;

/** How far along the way each value is reached; it moves evenly between them, and holds before and after. */
type Track = readonly (readonly [at: number, value: number])[];

/**
 * A value without a track stands still: opacity and scale at 1, x and y at 0. A positive y lies
 * below the resting place.
 */
interface Movement {
  opacity?: Track;
  scale?: Track;
  x?: Track;
  y?: Track;
}

/**
 * Times are shares of the whole showing: with 5000 ms the mark is opaque after 600 ms, a little
 * too large at 1000 ms and at rest from 1500 ms on.
 */
const MARK: Movement = {
  opacity: [
    [0, 0],
    [0.12, 1],
  ],
  scale: [
    [0, 0.82],
    [0.2, 1.04],
    [0.3, 1],
  ],
  y: [
    [0, 14],
    [0.25, 0],
  ],
};
/**
 * The three times must rise, since interpolation needs its points in order. The single point under
 * scale keeps an echo at 0.6 throughout, while it climbs from 22 below its place to 66 above.
 */
const echo = (from: number, middle: number, to: number): Movement => ({
  opacity: [
    [from, 0],
    [middle, 0.22],
    [to, 0],
  ],
  scale: [[0, 0.6]],
  y: [
    [from, 22],
    [to, -66],
  ],
});
/**
 * The second begins at 0.3, before the first has gone at 0.62, so for a while both are seen.
 */
const ECHOES = [echo(0.16, 0.39, 0.62), echo(0.3, 0.54, 0.78)];
const NAME: Movement = {
  opacity: [
    [0.22, 0],
    [0.4, 1],
  ],
  y: [
    [0.22, 10],
    [0.42, 0],
  ],
};
const TAG_LINE: Movement = {
  opacity: [
    [0.36, 0],
    [0.52, 1],
  ],
};
const RUNNER_WIDTH = 0.4;

interface SplashProps {
  /** How long it shows; another time counts from its coming. */
  ms: number;
  /** Called once, when it has faded out. */
  onDone: () => void;
}

export function Splash({ ms, onDone }: SplashProps) {
  const c = usePalette();
  const { width } = useWindowDimensions();
  const { bottom } = useInsets();
  // One shared value from 0 to 1 drives all the moving parts, which keeps them in step with each
  // other.
  const progress = useSharedValue(0);
  const opacity = useSharedValue(1);
  const fading = useRef<ReturnType<typeof setTimeout>>(undefined);

  const end = useEffectEvent(() => {
    // The timer, a tap and the back key all lead here, and more than one of them may come. The
    // pending fade lets just the first through, so onDone is not called twice.
    if (fading.current) return;
    opacity.set(withTiming(0, { duration: FADE_MS }));
    fading.current = setTimeout(() => onDone(), FADE_MS);
  });
  // A new ms starts both the movement and the timer anew, but progress goes on from where it is.
  // When 5000 becomes 3000 after one second, it goes from 0.2 to 1 in 3000 ms, and the fade begins
  // 4000 ms after the start.
  useEffect(() => {
    progress.set(withTiming(1, { duration: ms, easing: Easing.linear }));
    const timer = setTimeout(() => end(), ms);
    return () => clearTimeout(timer);
  }, [ms, progress]);
  // If the splash is taken away in the middle of its fade, onDone must not follow.
  useEffect(() => () => clearTimeout(fading.current), []);
  useBack(true, () => {
    end();
    return true;
  });

  // On a screen 400 wide the runner is 160 wide and goes from -160 to 400, so it starts and ends
  // just outside the track, which cuts off what sticks out.
  const runner: Movement = {
    x: [
      [0.3, -RUNNER_WIDTH * width],
      [0.95, width],
    ],
  };
  return (
    <Animated.View style={[styles.fill, useAnimatedStyle(() => ({ opacity: opacity.get() }))]}>
      <Tap
        label={t("onb_skip")}
        onPress={() => end()}
        style={[styles.screen, { backgroundColor: c.bg }]}
        pressedStyle={null}
        testID="splash"
      >
        <View style={styles.marks}>
          {ECHOES.map((movement, index) => (
            <Moving key={index} along={progress} {...movement} isOver>
              <Logo thin color={c.accent} />
            </Moving>
          ))}
          <Moving along={progress} {...MARK} isOver>
            <Logo color={c.accent} />
          </Moving>
        </View>
        <Moving along={progress} {...NAME}>
          <Txt size={FS.xl} weight="800" center style={styles.name}>
            Trovik
          </Txt>
        </Moving>
        <Moving along={progress} {...TAG_LINE}>
          <Txt size={FS.sm} dim center style={styles.tagLine}>
            {t("splash_tag")}
          </Txt>
        </Moving>
        <View style={[styles.track, { bottom, backgroundColor: c.line }]}>
          <Moving along={progress} {...runner}>
            <View style={[styles.runner, { width: RUNNER_WIDTH * width, backgroundColor: c.accent }]} />
          </Moving>
        </View>
      </Tap>
    </Animated.View>
  );
}

interface MovingProps extends Movement {
  along: SharedValue<number>;
  /** Lies in the middle, on top of the others. */
  isOver?: boolean;
  children: ReactNode;
}

function Moving({ along, opacity, scale, x, y, isOver, children }: MovingProps) {
  const moved = useAnimatedStyle(() => {
    const now = (track: Track | undefined, still: number): number => {
      "worklet";
      if (!track) return still;
      // interpolate needs at least two points, so a lone one is taken as a constant.
      if (track.length === 1) return track[0]?.[1] ?? still;
      const [times, values] = [track.map(([at]) => at), track.map(([, value]) => value)];
      // At 0.125, halfway from 0 to 0.25, the mark's y is 7, halfway from 14 to 0. CLAMP keeps the
      // end values outside the track's times, where the movement would otherwise run on.
      return interpolate(along.get(), times, values, Extrapolation.CLAMP);
    };
    // The moves stand before the scale, so that offsets are not shrunk along with the drawing: an
    // echo at 0.6 still rises its full 66.
    return {
      opacity: now(opacity, 1),
      transform: [{ translateX: now(x, 0) }, { translateY: now(y, 0) }, { scale: now(scale, 1) }],
    };
  });
  return <Animated.View style={[isOver && styles.over, moved]}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  screen: { flex: 1, alignItems: "center", justifyContent: "center" },
  marks: { width: 120, height: 120 },
  over: { position: "absolute", top: 12, left: 12 },
  name: { marginTop: SP.s4, letterSpacing: 6, paddingLeft: 6 },
  tagLine: { marginTop: SP.s2 },
  track: { position: "absolute", left: 0, right: 0, height: 2, overflow: "hidden" },
  runner: { height: 2, borderRadius: 1 },
});
