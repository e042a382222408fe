// The menu that comes out of the left edge, over everything else.
import { type ComponentRef, useDeferredValue, useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { GestureDetector, usePanGesture } from "react-native-gesture-handler";
import Animated, { useAnimatedStyle, withTiming } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { roles } from "../../business/data/roles";
import { lang } from "../../core/language";
import { useSource } from "../../core/screens/useSource";
import * as account from "../../core/who/account";
import { createAccountState, sameAccount } from "../../core/who/accountState";
import { nameFor } from "../../drive/voice/spokenName";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { useInsets } from "../../platform/insets";
import { outOfReach } from "../../platform/outOfReach";
import { takeReader } from "../../platform/readerFocus";
import { ScrollerContext, Tap, useBack } from "../../ui/kit";
import { LAYER, SP, usePalette } from "../../ui/theme";
import * as firstMap from "../root/firstMap";
import { DrawerContent, type DrawerContentProps } from "./DrawerContent";
import { type DrawerPlace, SETTLE } from "./DrawerEdge";
import { isPushedIn, pulledTo } from "./pull";

/**
 * The opacity behind the menu when it is fully out.
 */
const DARKEST = 0.55;

/**
 * Kept outside the component, so the name found at one opening is there at the next while it is
 * being asked again.
 */
const spokenName = createAccountState("");

/** What is asked anew each time the menu comes out. */
function useAskedAtOpening(isOpen: boolean) {
  // Roles that are not there yet and an empty list both count as no.
  const isRecruiter = useSource(roles, ({ value }) => Boolean(value?.length));
  useEffect(() => {
    if (!isOpen) return;
    // Taken before the lookup begins. Its answer comes later, and is dropped if the account is no
    // longer the one it was asked for; otherwise one user's name could be shown to the next.
    const isSame = sameAccount();
    void nameFor(lang()).then((name) => isSame() && spokenName.set(name));
    void roles.load();
  }, [isOpen]);
  return { spokenName: useSource(spokenName), isRecruiter };
}

type SideDrawerProps = DrawerPlace & Pick<DrawerContentProps, "onShowIntro" | "onSignOut">;

export function SideDrawer({ x, width, ...actions }: SideDrawerProps) {
  const c = usePalette();
  const insets = useInsets();
  const { drawerOpen, open, closeDrawer } = useNav();
  const asked = useAskedAtOpening(drawerOpen);
  // Building the content waits until firstMap says so, or until the menu is wanted earlier. From
  // then on it stays built: `wasDue` doesn't go back to false, so closing the menu throws nothing
  // away. Setting the state while drawing can't loop, as the condition fails on the next pass.
  const isDue = useSource(firstMap) || drawerOpen;
  const [wasDue, setWasDue] = useState(isDue);
  if (isDue && !wasDue) setWasDue(true);
  // False in the first drawing even if the content is due by then; React follows with the true
  // value at low priority, so the heavy content doesn't hold up the empty panel.
  const isBuilt = useDeferredValue(wasDue, false);
  const top = useRef<ComponentRef<typeof View>>(null);
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  // What takeReader returns serves as the effect's cleanup, so it runs when the menu closes or
  // goes away.
  useEffect(() => (drawerOpen ? takeReader(top.current) : undefined), [drawerOpen]);
  // Who comes next finds at once how to sign in.
  useEffect(() => account.onChange(() => scroller.current?.scrollTo({ y: 0, animated: false })), []);
  useBack(drawerOpen, () => {
    closeDrawer();
    return true;
  });

  // Ten points sideways start the drag, but 35 up or down before that make it fail, which leaves
  // the finger to the scroller inside.
  const push = usePanGesture({
    maxPointers: 1,
    activeOffsetX: [-10, 10],
    failOffsetY: [-35, 35],
    onUpdate: ({ translationX }) => {
      "worklet";
      // Counted from 0, since the menu is out when this drag begins. At a width of 352, a
      // translation of -100 puts it at -100, and a drag to the right leaves it at 0.
      x.set(pulledTo(0, translationX, width));
    },
    onDeactivate: ({ velocityX }) => {
      "worklet";
      // At a width of 352 it closes from beyond -88, or at a flick to the left from anywhere. The
      // slide starts right here on the UI thread; closeDrawer belongs to the JavaScript thread and
      // has to be scheduled there.
      const isIn = isPushedIn(x.get(), velocityX, width);
      x.set(withTiming(isIn ? -width : 0, SETTLE));
      if (isIn) scheduleOnRN(closeDrawer);
    },
  });
  const slid = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }] }));
  // The dark follows the finger: with a width of 352 and x at -176 it is 0.55 × 0.5 = 0.275. The
  // limits matter when the width changes, as x can then lie beyond the new -width until its
  // animation catches up.
  const darkened = useAnimatedStyle(() => ({
    opacity: DARKEST * Math.min(1, Math.max(0, (x.get() + width) / width)),
  }));
  return (
    <>
      <Animated.View {...outOfReach(!drawerOpen)} style={[styles.backdrop, darkened]}>
        <Tap label={t("close")} onPress={closeDrawer} style={styles.fill} testID="drawer-backdrop" />
      </Animated.View>
      <GestureDetector gesture={push}>
        <Animated.View
          role="dialog"
          {...outOfReach(!drawerOpen)}
          style={[styles.panel, { width, backgroundColor: c.bg, borderColor: c.line }, slid]}
          testID="drawer"
        >
          <ScrollView
            ref={scroller}
            showsVerticalScrollIndicator={false}
            contentContainerStyle={{
              gap: SP.s4,
              paddingTop: insets.top + SP.s4,
              paddingBottom: insets.bottom + SP.s6,
              paddingHorizontal: SP.s4,
            }}
          >
            <View ref={top} tabIndex={-1} aria-label={t("menu_btn")} style={styles.top} />
            {isBuilt && (
              <ScrollerContext value={scroller}>
                <DrawerContent {...actions} {...asked} open={open} closeDrawer={closeDrawer} />
              </ScrollerContext>
            )}
          </ScrollView>
        </Animated.View>
      </GestureDetector>
    </>
  );
}

/**
 * `top` is out of the flow, so the scroller's gap doesn't open above the first card.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  backdrop: { ...StyleSheet.absoluteFill, zIndex: LAYER.drawerBackdrop, backgroundColor: "#000" },
  panel: {
    position: "absolute",
    top: 0,
    bottom: 0,
    left: 0,
    zIndex: LAYER.drawer,
    borderRightWidth: StyleSheet.hairlineWidth,
  },
  top: { position: "absolute", outlineWidth: 0 },
});
