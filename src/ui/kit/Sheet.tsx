import {
  type ComponentRef,
  isValidElement,
  type Key,
  memo,
  type ReactNode,
  useCallback,
  useContext,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { type ScrollView, StyleSheet, useWindowDimensions, View } from "react-native";
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { AboveKeyboard } from "../../platform/AboveKeyboard";
import { useInsets } from "../../platform/insets";
import { outOfReach } from "../../platform/outOfReach";
import { RefreshScroll } from "../../platform/RefreshScroll";
import { takeReader } from "../../platform/readerFocus";
import { Icon } from "../icons/Icon";
import { FS, LAYER, type Palette, PaletteContext, SP, TAP, usePalette } from "../theme";
import { BeneathSheets } from "./BeneathSheets";
import { Guard } from "./Guard";
import { ScrollerContext } from "./InSight";
import { SheetFooter } from "./SheetFooter";
import {
  createPile,
  type ScrollingBody,
  SheetContext,
  type SheetGround,
  type SheetPile,
} from "./sheetGround";
import { SHEET_COLUMN, SHEET_END, SHEET_GAP, SHEET_PADDING } from "./sheetLayout";
import { Tap } from "./Tap";
import { Txt } from "./Txt";
import { useBack } from "./useBack";

export interface SheetProps {
  open: boolean;
  /**
   * It slides in with its first draw. Without this, a sheet that is open from its first draw on was there before the
   * app was built anew, and stands.
   */
  opensNow?: boolean;
  /** Without one the content has the whole screen, that under the system's bars too, and brings its own way out. */
  title?: string;
  /** The user asks to close it; it closes when its owner passes `open` false. */
  onClose: () => void;
  c?: Palette;
  /**
   * Kept from the first opening on. Content with another key is built anew, at the next opening. A screen
   * is drawn again for changed props and for what it listens to, not for every draw of the sheet's owner.
   */
  children?: ReactNode;
  /**
   * The content fills the body by itself, without padding and scrolling: a `List`, a map, a conversation
   * with a `SheetFooter` of its own.
   */
  fills?: boolean;
  /**
   * A bar under the scrolling body. A screen that hands its own up to the sheet's owner does so in a layout
   * effect: later than that, the caret of a field in it would jump.
   */
  footer?: ReactNode;
  /** Its place on the screen stack, 0 for the lowest; negative when it is not on the stack. */
  z?: number;
  /** Pulling the body down past its top calls it. */
  onRefresh?: () => void;
  refreshing?: boolean;
}

const SLIDE = { duration: 260, easing: Easing.out(Easing.cubic) };

/**
 * A full-screen panel that slides in from the right and hosts a screen. One that a screen opens from its
 * own content covers that whole screen by itself, and needs no window of its own around it.
 */
export function Sheet(props: SheetProps) {
  const { open, opensNow = false, children } = props;
  const c = usePalette(props.c);
  const identity = isValidElement(children) ? children.key : null;
  const [built, setBuilt] = useState<Built | null>(
    open ? { identity, isHidden: false, wasThere: !opensNow } : null,
  );
  const ground = useContext(SheetContext);

  // Never opened, it costs nothing; hidden, it drops content that would have to be built anew.
  if (open && (!built || built.isHidden || built.identity !== identity))
    setBuilt({ identity, isHidden: false, wasThere: false });
  else if (!open && built?.isHidden && built.identity !== identity) setBuilt(null);

  if (!built) return null;
  const panel = <Panel {...props} c={c} {...built} onHidden={() => setBuilt({ ...built, isHidden: true })} />;
  return ground.put ? <OnGround put={ground.put}>{panel}</OnGround> : panel;
}

/** Content scrolls; a sheet that it opens must not, and covers the whole of the sheet beneath. */
function OnGround({ put, children }: { put: NonNullable<SheetGround["put"]>; children: ReactNode }) {
  const id = useId();
  useLayoutEffect(() => put(id, children));
  useLayoutEffect(() => () => put(id, null), [put, id]);
  return null;
}

/** Draws its content anew only while somebody can see it, and only for other props; its own state goes on. */
const Kept = memo(
  function Kept({ children }: { isLive: boolean; children: ReactNode }) {
    return children;
  },
  (before, next) => !next.isLive || isAlike(before.children, next.children),
);

function isAlike(a: ReactNode, b: ReactNode): boolean {
  if (!isValidElement<object>(a) || !isValidElement<object>(b)) return a === b;
  if (a.type !== b.type || a.key !== b.key) return false;
  const [before, next] = [Object.entries(a.props), b.props as Record<string, unknown>];
  return (
    before.length === Object.keys(next).length &&
    before.every(([name, value]) => name in next && Object.is(value, next[name]))
  );
}

interface Built {
  /** The key of the content that is built. */
  identity: Key | null;
  /** It has slid out: it takes no part in the layout. */
  isHidden: boolean;
  /** The app was built anew beneath an open screen, such as for another language: it stands where it stood. */
  wasThere: boolean;
}

interface PanelProps extends SheetProps, Built {
  c: Palette;
  onHidden: () => void;
}

/** Hidden, it is not drawn anew with its owner: most screens stay built, and owners are drawn often. */
const Panel = memo(SheetPanel, (before: PanelProps, next: PanelProps) => before.isHidden && next.isHidden);

function SheetPanel({
  open,
  title,
  onClose,
  c,
  children,
  fills = false,
  footer,
  z,
  onRefresh,
  refreshing = false,
  identity,
  isHidden,
  wasThere,
  onHidden,
}: PanelProps) {
  const insets = useInsets();
  const outer = useContext(SheetContext);
  const isOpen = open && outer.isOpen;
  const level = useLevel(open, z, outer.pile);
  const isCovered = useIsCoveredOn(outer.pile, isOpen, level);
  // A busy phone, such as one whose map draws beneath, could leave a sheet that has come in empty for seconds.
  const [arrivedWith, setArrivedWith] = useState<unknown>(wasThere ? identity : NOTHING);
  const slide = useSlide(open, wasThere, () => (open ? setArrivedWith(identity) : onHidden()));
  const ground = useOwnGround(isOpen, isOpen && outer.isInFront && !isCovered);
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const { holdBody } = ground;
  const holdScroller = useCallback(
    (its: ComponentRef<typeof ScrollView> | null) => {
      scroller.current = its;
      holdBody(its);
    },
    [holdBody],
  );
  const headingId = useId();
  const heading = useRef<ComponentRef<typeof View>>(null);
  // A heavy screen is built, and brought up to date, in small steps while the sheet already slides.
  const builtInSteps = useDeferredValue<unknown>(identity, wasThere ? identity : NOTHING);
  const hasContent = builtInSteps === identity || arrivedWith === identity;
  const isLive = useDeferredValue(open) && open;
  const lateColours = useDeferredValue(c);
  // What the user looks at changes its colours in one step.
  const contentPalette = isLive && !isCovered ? c : lateColours;
  const content = hasContent && (
    <PaletteContext value={contentPalette}>
      <Guard>
        <Kept isLive={isLive}>{children}</Kept>
      </Guard>
    </PaletteContext>
  );

  useBack(isOpen, () => {
    // Opened again together with a sheet that lies on it, it is the one asked first.
    if (isCovered || ground.pile.read().length > 0) return false;
    onClose();
    return true;
  });
  useEffect(() => (isOpen ? takeReader(heading.current) : undefined), [isOpen]);

  return (
    <Animated.View
      role="dialog"
      aria-labelledby={title === undefined ? undefined : headingId}
      {...outOfReach(!isOpen || isCovered)}
      style={[
        styles.panel,
        { backgroundColor: c.bg, zIndex: level, elevation: level },
        isHidden && styles.hidden,
        slide,
      ]}
    >
      <SheetContext value={ground}>
        <BeneathSheets c={c}>
          {title !== undefined && (
            <View style={[styles.header, { paddingTop: insets.top + SP.s2, borderColor: c.line }]}>
              <View style={[SHEET_COLUMN, styles.headerRow]}>
                <Tap label={t("close")} onPress={onClose} hitSlop={10} style={styles.back}>
                  <Icon name="arrow-left" color={c.ink} size={BACK_ICON} />
                </Tap>
                <View
                  ref={heading}
                  id={headingId}
                  accessible
                  role="heading"
                  tabIndex={-1}
                  style={styles.title}
                >
                  <Txt c={c} size={FS.lg} weight="800" fit={0.75}>
                    {title}
                  </Txt>
                </View>
              </View>
            </View>
          )}
          <AboveKeyboard
            // A scrolling body leaves room for the system's bar at its end only: what is written in stands above it.
            bottomInset={fills || footer ? insets.bottom : 0}
            style={styles.area}
          >
            {fills ? (
              <View key={identity} style={styles.area}>
                {content}
              </View>
            ) : (
              <RefreshScroll
                // New content begins at its top.
                key={identity}
                ref={holdScroller}
                style={styles.area}
                contentContainerStyle={[
                  SHEET_COLUMN,
                  styles.content,
                  { paddingBottom: insets.bottom + SHEET_END },
                ]}
                keyboardShouldPersistTaps="handled"
                onRefresh={onRefresh}
                refreshing={refreshing}
                spinnerColor={c.accent}
                spinnerBackground={c.card}
              >
                <ScrollerContext value={scroller}>{content}</ScrollerContext>
              </RefreshScroll>
            )}
            {footer ? (
              <SheetFooter c={c}>
                <Guard>
                  <Kept isLive={open}>{footer}</Kept>
                </Guard>
              </SheetFooter>
            ) : null}
          </AboveKeyboard>
        </BeneathSheets>
      </SheetContext>
    </Animated.View>
  );
}

/**
 * The level at which it is drawn: its place on the stack or, without one, above all that lies open when it
 * opens. It keeps the last one while it slides out.
 */
function useLevel(open: boolean, z: number | undefined, pile: SheetPile): number {
  const [last, setLast] = useState<{ open: boolean; level: number }>({ open: false, level: LAYER.sheet });
  let { level } = last;
  if (open && z !== undefined && z >= 0) level = LAYER.sheet + z;
  else if (open && !last.open) level = (pile.read().at(-1)?.level ?? LAYER.sheet - 1) + 1;
  if (open !== last.open || level !== last.level) setLast({ open, level });
  return level;
}

/** The way in and out, from wherever it is now. */
function useSlide(open: boolean, wasThere: boolean, onArrived: () => void) {
  const { width } = useWindowDimensions();
  const offset = useSharedValue(wasThere ? 0 : width);
  const tell = useEffectEvent(onArrived);
  useEffect(() => {
    let isLatest = true;
    // The end of a run may be told when the next one has already begun.
    const arrive = () => {
      if (isLatest) tell();
    };
    offset.set(
      withTiming(open ? 0 : width, SLIDE, (isFinished) => {
        if (isFinished) scheduleOnRN(arrive);
      }),
    );
    return () => {
      isLatest = false;
    };
  }, [open, width, offset]);
  return useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));
}

function useIsCoveredOn(pile: SheetPile, isOpen: boolean, level: number): boolean {
  const id = useId();
  useLayoutEffect(() => (isOpen ? pile.lay(id, level) : undefined), [pile, id, isOpen, level]);
  // In the moment of opening it has no place yet, and must be in reach all the same: the reader is led here.
  const beneath = () => pile.read().slice(0, -1);
  return useSource({ read: () => beneath().some((sheet) => sheet.id === id), onChange: pile.onChange });
}

/** What this sheet is to its own content. */
function useOwnGround(isOpen: boolean, isInFront: boolean): SheetGround {
  const [lasting] = useState(() => {
    let body: ScrollingBody | null = null;
    return {
      pile: createPile(),
      holdBody(next: ScrollingBody | null) {
        body = next;
      },
      scrollToTop: () => body?.scrollTo({ y: 0, animated: false }),
    };
  });
  return useMemo(() => ({ ...lasting, isOpen, isInFront }), [lasting, isOpen, isInFront]);
}

const NOTHING = Symbol("nothing");
const BACK_ICON = 24;

const styles = StyleSheet.create({
  panel: {
    position: "absolute",
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    boxShadow: "0 0 24px rgba(0,0,0,0.2)",
  },
  hidden: { display: "none" },
  header: { paddingBottom: SP.s2, borderBottomWidth: StyleSheet.hairlineWidth },
  headerRow: {
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s1,
    // The arrow, not the square around it, stands in line with the content.
    paddingLeft: SP.s4 - (TAP - BACK_ICON) / 2,
    paddingRight: SP.s4,
  },
  back: { width: TAP, height: TAP, alignItems: "center", justifyContent: "center" },
  title: { flex: 1, outlineWidth: 0 },
  area: { flex: 1 },
  content: { padding: SHEET_PADDING, gap: SHEET_GAP },
});
