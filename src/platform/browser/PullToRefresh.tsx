/*
 * Lets a touch pull a disc out from above the content and calls onRefresh if it came far enough.
 * The touch listeners keep the gesture in local variables and move the disc through place,
 * straight on its element and without rendering. After release the disc goes to its resting place
 * or back out of sight, depending on refreshing.
 */
import { type ComponentRef, type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import type { RefreshProps } from "../refresh.types";

const DISC = 40;
/** How far the disc must have come out for the pull to count, and the most it comes out. */
const ENOUGH = 64;
/**
 * A pull of 160 px brings the disc out by about 63, just short of ENOUGH; some 164 px are needed.
 */
const MOST = 100;
const RESTING = 56;

/** The further one pulls, the less the disc follows. */
const followed = (pulled: number): number => MOST * (1 - Math.exp(-pulled / (1.6 * MOST)));

/**
 * At out = 0 the disc stands 48 px above its place, unseen; at RESTING it is 8 px below the top
 * edge. While held it follows the finger without a transition, and turns with it.
 */
function place(view: ComponentRef<typeof View> | null, out: number, isHeld = false): void {
  if (!view) return;
  const disc = view as unknown as HTMLElement;
  disc.style.transition = isHeld ? "none" : "transform 200ms ease-out, opacity 200ms ease-out";
  disc.style.transform = `translateY(${out - DISC - 8}px) rotate(${isHeld ? out * 3 : 0}deg)`;
  disc.style.opacity = String(Math.min(1, out / ENOUGH));
}

interface PullToRefreshProps extends RefreshProps {
  style?: StyleProp<ViewStyle>;
  /** What scrolls. */
  children: ReactNode;
}

/** A browser's scroll views know no pulling, so it is made here from the touches. */
export function PullToRefresh({
  onRefresh,
  refreshing,
  spinnerColor,
  spinnerBackground,
  style,
  children,
}: PullToRefreshProps) {
  const frame = useRef<ComponentRef<typeof View>>(null);
  const disc = useRef<ComponentRef<typeof View>>(null);
  const canPull = onRefresh !== undefined;

  useEffect(() => place(disc.current, refreshing ? RESTING : 0), [refreshing]);

  // The effect above runs only when refreshing changes. A pull that changes nothing needs this to
  // send the disc back.
  const settle = useEffectEvent(() => place(disc.current, refreshing ? RESTING : 0));
  const refresh = useEffectEvent(() => {
    if (!refreshing) onRefresh?.();
  });

  // Listens anew only when pulling becomes possible or impossible; refresh and settle see the
  // current props all the same.
  useEffect(() => {
    const area = frame.current as unknown as HTMLElement;
    // The children are rendered before the disc, so the first element is what scrolls.
    const scroller = area.firstElementChild;
    if (!canPull || !scroller) return;
    let from: { x: number; y: number } | null = null;
    let out = 0;
    const start = ({ touches: [touch, second] }: TouchEvent) => {
      // Only a single finger that lands while the content is at its top can begin a pull; a second
      // finger ends it.
      from = touch && !second && scroller.scrollTop <= 0 ? { x: touch.clientX, y: touch.clientY } : null;
    };
    const move = (event: TouchEvent) => {
      const touch = event.touches[0];
      if (!from || !touch) return;
      const pulled = touch.clientY - from.y;
      const sideways = Math.abs(touch.clientX - from.x);
      // Decided only while the disc is still in. Once it is out, sideways movement no longer ends
      // the pull; an exact diagonal leaves the choice to the next move.
      if (out === 0 && pulled <= sideways) {
        // It scrolls: upwards, or a row of the content.
        if (pulled < sideways) from = null;
        return;
      }
      // Keeps the browser from scrolling with the same movement, which is why this listener is
      // registered as not passive.
      event.preventDefault();
      out = followed(Math.max(0, pulled));
      place(disc.current, out, true);
    };
    const end = () => {
      const isEnough = out >= ENOUGH;
      from = null;
      if (out === 0) return;
      // Reset before the next touch, which would otherwise skip the choice between pulling and
      // scrolling.
      out = 0;
      if (isEnough) refresh();
      // By then the caller has said whether it is refreshing.
      requestAnimationFrame(settle);
    };
    area.addEventListener("touchstart", start, { passive: true });
    area.addEventListener("touchmove", move, { passive: false });
    area.addEventListener("touchend", end);
    area.addEventListener("touchcancel", end);
    return () => {
      area.removeEventListener("touchstart", start);
      area.removeEventListener("touchmove", move);
      area.removeEventListener("touchend", end);
      area.removeEventListener("touchcancel", end);
    };
  }, [canPull]);

  return (
    <View ref={frame} style={[styles.frame, style]}>
      {children}
      {canPull && (
        <View ref={disc} style={[styles.disc, { backgroundColor: spinnerBackground }]}>
          <ActivityIndicator color={spinnerColor} size={22} animating={refreshing} hidesWhenStopped={false} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: "hidden" },
  disc: {
    position: "absolute",
    top: 0,
    alignSelf: "center",
    width: DISC,
    height: DISC,
    borderRadius: DISC / 2,
    alignItems: "center",
    justifyContent: "center",
    opacity: 0,
    pointerEvents: "none",
    boxShadow: "0 2px 8px rgba(0,0,0,0.25)",
  },
});
