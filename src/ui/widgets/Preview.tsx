// A small picture of the main screen in any colours: a theme can be seen before it is chosen.
import { StyleSheet, View } from "react-native";
import { Circle, Path, Polyline, Rect, Svg } from "react-native-svg";
import { pickLang } from "../../i18n/engine";
import { Icon } from "../icons/Icon";
import { Txt } from "../kit/Txt";
import { FS, mix, type Palette, PREVIEW_MAP, paletteFor, R, SP, usePalette } from "../theme";

/** What the pictured screen says; it speaks the content language. */
const SAMPLE = {
  where: { ru: "Куда едем?", en: "Where to?", th: "ไปไหนดี?" },
  home: { ru: "Дом", en: "Home", th: "บ้าน" },
  fuel: { ru: "Заправка", en: "Fuel", th: "ปั๊มน้ำมัน" },
  coffee: { ru: "Кофе", en: "Coffee", th: "กาแฟ" },
  food: { ru: "Еда", en: "Food", th: "อาหาร" },
  coupon: { ru: "Купон −15%", en: "Coupon −15%", th: "คูปอง −15%" },
  onWay: { ru: "4,2 км · по пути", en: "4.2 km · on the way", th: "4.2 กม. · ระหว่างทาง" },
  points: { ru: "Баллы за поездку", en: "Trip points", th: "แต้มจากการเดินทาง" },
  go: { ru: "Поехали", en: "Let's go", th: "ไปกันเลย" },
};

/**
 * The language is picked at each call, so the words are chosen while drawing and not once when the
 * module loads.
 */
const sample = (key: keyof typeof SAMPLE): string => pickLang(SAMPLE[key]);

interface PreviewProps {
  /** The colours of the screen that it stands on; the picture has its own. */
  c?: Palette;
  /**
   * The stored form, such as "amber" or "custom:e91e63:00bfa5". Null, or a key that names no
   * colours, shows the default theme.
   */
  themeKey: string | null;
  /**
   * Beyond choosing the palette, it sets the width of the route's casing and the blends on the
   * place card.
   */
  dark: boolean;
  /** Whether the map is dark; as the rest by default. */
  mapDark?: boolean;
  /**
   * An empty text leaves out the whole row, just as a missing one does.
   */
  label?: string;
  /** Marked as the chosen one. */
  active?: boolean;
  /** Small, for a row of themes. */
  compact?: boolean;
}

/**
 * Border and margin add up to 2 whether the picture is chosen (2 + 0) or not (1 + 1), so choosing
 * one moves nothing around it. The tick is a sibling of the frame because the frame clips whatever
 * reaches past its edge. The frame is hidden from screen readers, which keeps the sample words
 * from being read out; the label stays outside it. The compact form drops the "home" word and the
 * place card, and lowers the map from 96 to 44.
 */
export function Preview({
  c: own,
  themeKey,
  dark,
  mapDark = dark,
  label,
  active = false,
  compact = false,
}: PreviewProps) {
  // Two palettes are in use here: `c` colours what belongs to the surrounding screen, namely the
  // label, the border and the tick, while `p` colours what is inside the frame. Swapping them
  // would let the pictured theme leak out, or the current one leak in.
  const c = usePalette(own);
  const p = paletteFor(themeKey, dark);
  return (
    <View style={styles.whole}>
      {label ? (
        <View style={compact && styles.labelCompact}>
          <Txt c={c} fixed={compact} size={compact ? 10 : FS.cap} dim center numberOfLines={compact ? 2 : 1}>
            {label}
          </Txt>
        </View>
      ) : null}
      <View>
        <View
          aria-hidden
          style={[
            styles.frame,
            {
              backgroundColor: p.bg,
              borderWidth: active ? 2 : 1,
              margin: active ? 0 : 1,
              borderColor: active ? c.accent : c.line,
            },
          ]}
        >
          <View style={[styles.search, compact && styles.searchCompact, { backgroundColor: p.card }]}>
            <Txt c={p} fixed size={compact ? 5 : 10} dim numberOfLines={1} style={styles.fill}>
              {sample("where")}
            </Txt>
            {!compact && (
              <Txt c={p} fixed size={10} weight="800" color={p.accent}>
                {sample("home")}
              </Txt>
            )}
          </View>
          <MapPicture p={p} dark={dark} mapDark={mapDark} height={compact ? 44 : 96} />
          {!compact && <Place p={p} dark={dark} />}
        </View>
        {active && (
          <View
            style={[
              styles.badge,
              compact ? styles.badgeCompact : styles.badgeFull,
              { backgroundColor: c.accent, borderColor: c.bg },
            ]}
          >
            <Icon name="check" color={c.accentInk} size={compact ? 11 : 15} />
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * In units of the 170 by 150 view box. It starts at the centre of the position dot (34,134) and
 * ends at 146,22, beneath the pin, so moving either end means moving that mark as well.
 */
const ROUTE = "34,134 70,118 73,64 138,52 146,22";

/**
 * Later shapes cover earlier ones, so the order matters: ground, roads, casing, route, then the
 * marks. `slice` fills the box and crops the rest, and `YMin` keeps the top. At 170 wide and 96
 * high the scale is 1 and only the upper 96 units show: the pin stays, while the dot at 134 is cut
 * off.
 */
function MapPicture({
  p,
  dark,
  mapDark,
  height,
}: {
  p: Palette;
  /**
   * Here it only sets the casing's width: 9 leaves 2 units showing on each side of the 5-wide
   * route, 8 leaves 1.5.
   */
  dark: boolean;
  /**
   * Picks the map's own colours and the casing. The route and the marks keep the colours of `p`,
   * even when the map and the rest differ in day and night.
   */
  mapDark: boolean;
  height: number;
}) {
  const map = PREVIEW_MAP[mapDark ? "dark" : "light"];
  // Without `fill: "none"` an open path would be filled as a shape, black by default. `as const`
  // keeps the literal types that the drawing's props expect.
  const line = { fill: "none", strokeLinecap: "round", strokeLinejoin: "round" } as const;
  return (
    <Svg width="100%" height={height} viewBox="0 0 170 150" preserveAspectRatio="xMidYMin slice">
      <Rect width={170} height={150} fill={map.ground} />
      <Path d="M120 0Q150 40 170 44V0Z" fill={map.water} />
      <Rect x={12} y={92} width={34} height={24} rx={4} fill={map.park} />
      <Path d="M0 40 170 70" stroke={map.road} strokeWidth={5} {...line} />
      <Path d="M60 0 78 150" stroke={map.road} strokeWidth={4} {...line} />
      <Path d="M0 120 170 104M130 30 150 150" stroke={map.road} strokeWidth={3} {...line} />
      <Polyline
        points={ROUTE}
        stroke={mapDark ? p.casingDark : p.casingLight}
        strokeWidth={dark ? 9 : 8}
        {...line}
      />
      <Polyline points={ROUTE} stroke={p.route} strokeWidth={5} {...line} />
      <Circle cx={34} cy={134} r={7} fill="#ffffff" />
      <Circle cx={34} cy={134} r={4.5} fill={p.mapAccent} />
      <Path
        d="M146 29C144 25 139 22 139 17A7 7 0 1 1 153 17C153 22 148 25 146 29Z"
        fill={p.accent}
        stroke="#ffffff"
        strokeWidth={1.5}
      />
    </Svg>
  );
}

/** The card that a found place comes up in. */
function Place({ p, dark }: { p: Palette; dark: boolean }) {
  const chosen = mix(p.accent, p.card, dark ? 0.26 : 0.16);
  // Moved towards white by night and towards black by day, so that it stands out from the ground.
  // The first chip and the coupon use it; the points figure takes the plain accent.
  const accentText = dark ? mix(p.accent, "#ffffff", 0.7) : mix(p.accent, "#000000", 0.78);
  // The first chip is the chosen one simply because its index, 0, is falsy: reordering the keys
  // would mark another.
  return (
    <View style={[styles.place, { backgroundColor: p.card }]}>
      <View style={styles.line}>
        {(["fuel", "coffee", "food"] as const).map((key, index) => (
          <View key={key} style={[styles.chip, { backgroundColor: index ? p.card2 : chosen }]}>
            <Txt
              c={p}
              fixed
              size={8}
              weight={index ? "500" : "800"}
              color={index ? p.ink : accentText}
              center
              numberOfLines={1}
            >
              {sample(key)}
            </Txt>
          </View>
        ))}
      </View>
      <View style={styles.line}>
        <View style={styles.fill}>
          <Txt c={p} fixed size={10} weight="800" numberOfLines={1}>
            PTT Station
          </Txt>
          <Txt c={p} fixed size={8} dim numberOfLines={1}>
            {sample("onWay")}
          </Txt>
        </View>
        <View style={[styles.coupon, { borderColor: p.accent }]}>
          <Txt c={p} fixed size={7} weight="700" color={accentText} numberOfLines={1}>
            {sample("coupon")}
          </Txt>
        </View>
      </View>
      <View style={styles.line}>
        <Txt c={p} fixed size={8} dim numberOfLines={1} style={styles.fill}>
          {sample("points")}
        </Txt>
        <Txt c={p} fixed size={9} weight="800" color={p.accent}>
          +128
        </Txt>
      </View>
      <View style={[styles.go, { backgroundColor: p.accent }]}>
        <Txt c={p} fixed size={10} weight="800" color={p.accentInk} center>
          {sample("go")}
        </Txt>
      </View>
    </View>
  );
}

/**
 * Where two styles meet in an array the later one wins, so the compact variants must follow their
 * base. The place card's negative top margin pulls it 12 points up over the map's lower edge. Both
 * ticks hang out by a third of their size, 8 of 24 and 6 of 18, so a new size needs new offsets.
 */
const styles = StyleSheet.create({
  whole: { gap: SP.s1 },
  // Room for two lines, so that the pictures of a row stand at one height.
  labelCompact: { height: 28, justifyContent: "flex-end" },
  frame: { borderRadius: R.md, overflow: "hidden" },
  search: {
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s1,
    margin: 6,
    paddingHorizontal: SP.s2,
    paddingVertical: SP.s1,
    borderRadius: R.sm,
  },
  searchCompact: { margin: 3, paddingHorizontal: 4, paddingVertical: 1, borderRadius: 4 },
  fill: { flex: 1 },
  place: { gap: 6, marginTop: -SP.s3, padding: SP.s2, borderTopLeftRadius: R.sm, borderTopRightRadius: R.sm },
  line: { flexDirection: "row", alignItems: "center", gap: SP.s1 },
  chip: { flexShrink: 1, paddingHorizontal: 6, paddingVertical: 2, borderRadius: R.pill },
  coupon: {
    paddingHorizontal: 4,
    paddingVertical: 2,
    borderWidth: 1,
    borderStyle: "dashed",
    borderRadius: 5,
  },
  go: { paddingVertical: 5, borderRadius: 8 },
  badge: { position: "absolute", alignItems: "center", justifyContent: "center", borderRadius: R.pill },
  badgeFull: { top: -8, right: -8, width: 24, height: 24, borderWidth: 2 },
  badgeCompact: { top: -6, right: -6, width: 18, height: 18, borderWidth: 1.5 },
});
