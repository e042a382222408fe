// The app's line icons: one colour, strokes that grow with the size. Each is imported by its own path:
// the library's index would bring all its two thousand into the bundle.
import ArrowDown from "lucide-react-native/icons/arrow-down";
import ArrowLeft from "lucide-react-native/icons/arrow-left";
import ArrowUp from "lucide-react-native/icons/arrow-up";
import Briefcase from "lucide-react-native/icons/briefcase";
import Building from "lucide-react-native/icons/building";
import Calendar from "lucide-react-native/icons/calendar";
import Camera from "lucide-react-native/icons/camera";
import CarFront from "lucide-react-native/icons/car-front";
import Check from "lucide-react-native/icons/check";
import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import Clock from "lucide-react-native/icons/clock";
import Copy from "lucide-react-native/icons/copy";
import Ear from "lucide-react-native/icons/ear";
import ExternalLink from "lucide-react-native/icons/external-link";
import Eye from "lucide-react-native/icons/eye";
import FaceSlightlySmiling from "lucide-react-native/icons/face-slightly-smiling";
import Page from "lucide-react-native/icons/file";
import Flag from "lucide-react-native/icons/flag";
import Gift from "lucide-react-native/icons/gift";
import Globe from "lucide-react-native/icons/globe";
import House from "lucide-react-native/icons/house";
import Picture from "lucide-react-native/icons/image";
import Info from "lucide-react-native/icons/info";
import Layers from "lucide-react-native/icons/layers";
import Lock from "lucide-react-native/icons/lock";
import Mail from "lucide-react-native/icons/mail";
import MapSheet from "lucide-react-native/icons/map";
import MapPin from "lucide-react-native/icons/map-pin";
import Maximize from "lucide-react-native/icons/maximize";
import MessageSquare from "lucide-react-native/icons/message-square";
import Mic from "lucide-react-native/icons/mic";
import Minimize from "lucide-react-native/icons/minimize";
import Motorbike from "lucide-react-native/icons/motorbike";
import PencilLine from "lucide-react-native/icons/pencil-line";
import PersonWalking from "lucide-react-native/icons/person-walking";
import Play from "lucide-react-native/icons/play";
import Plus from "lucide-react-native/icons/plus";
import QrCode from "lucide-react-native/icons/qr-code";
import Quote from "lucide-react-native/icons/quote";
import Route from "lucide-react-native/icons/route";
import Search from "lucide-react-native/icons/search";
import Share from "lucide-react-native/icons/share-2";
import Shield from "lucide-react-native/icons/shield";
import SlidersHorizontal from "lucide-react-native/icons/sliders-horizontal";
import Smartphone from "lucide-react-native/icons/smartphone";
import Star from "lucide-react-native/icons/star";
import Tag from "lucide-react-native/icons/tag";
import ThumbsDown from "lucide-react-native/icons/thumbs-down";
import ThumbsUp from "lucide-react-native/icons/thumbs-up";
import Trash from "lucide-react-native/icons/trash";
import TriangleExclamationPoint from "lucide-react-native/icons/triangle-exclamation-point";
import User from "lucide-react-native/icons/user";
import Users from "lucide-react-native/icons/users";
import Video from "lucide-react-native/icons/video";
import Volume from "lucide-react-native/icons/volume-2";
import VolumeX from "lucide-react-native/icons/volume-x";
import X from "lucide-react-native/icons/x";
import type { ComponentType } from "react";
import { Svg } from "react-native-svg";
import { drawnGlyphs } from "./drawnGlyphs";

/**
 * What Icon hands to a glyph of the library. The `satisfies` below holds the entries of the table
 * to it, so a component that cannot take these props fails to compile there and not where it is
 * drawn.
 */
interface GlyphProps {
  size: number;
  color: string;
  strokeWidth: number;
  /**
   * FIRM is declared further down, which does no harm here: `typeof` in a type is gone before the
   * code runs.
   */
  style: typeof FIRM;
  "aria-hidden": true;
}

/**
 * The app's own names for the library's glyphs; a key need not match the library's name, as `home`
 * and `moto` show. `satisfies` checks the values and yet keeps the literal keys, from which
 * IconName is made; annotated as a Record<string, ...> the table would let any string pass as a
 * name. A key must not also stand in drawnGlyphs: Icon would draw the library's glyph, and
 * ICON_NAMES would hold the name twice.
 */
const libraryGlyphs = {
  edit: PencilLine,
  clock: Clock,
  calendar: Calendar,
  "arrow-left": ArrowLeft,
  "arrow-up": ArrowUp,
  "arrow-down": ArrowDown,
  "chevron-right": ChevronRight,
  x: X,
  ear: Ear,
  route: Route,
  map: MapSheet,
  star: Star,
  user: User,
  eye: Eye,
  car: CarFront,
  moto: Motorbike,
  walk: PersonWalking,
  shield: Shield,
  message: MessageSquare,
  share: Share,
  gift: Gift,
  volume: Volume,
  "volume-x": VolumeX,
  mic: Mic,
  play: Play,
  search: Search,
  minimize: Minimize,
  maximize: Maximize,
  plus: Plus,
  check: Check,
  info: Info,
  alert: TriangleExclamationPoint,
  lock: Lock,
  layers: Layers,
  home: House,
  briefcase: Briefcase,
  file: Page,
  "thumb-up": ThumbsUp,
  "thumb-down": ThumbsDown,
  camera: Camera,
  trash: Trash,
  flag: Flag,
  qr: QrCode,
  globe: Globe,
  copy: Copy,
  "external-link": ExternalLink,
  building: Building,
  users: Users,
  "map-pin": MapPin,
  tag: Tag,
  "chevron-down": ChevronDown,
  image: Picture,
  smile: FaceSlightlySmiling,
  sliders: SlidersHorizontal,
  mail: Mail,
  phone: Smartphone,
  quote: Quote,
  video: Video,
} satisfies Record<string, ComponentType<GlyphProps>>;

/**
 * Follows from the keys of both tables, so a new entry in either is a valid name at once, and a
 * removed one fails to compile wherever it is still written out. It exists for the compiler alone:
 * a string from outside has to pass isIconName first.
 */
export type IconName = keyof typeof libraryGlyphs | keyof typeof drawnGlyphs;

/**
 * Asks for own keys only. With `in`, a name such as "toString" would be found on the prototype,
 * and Icon would take an inherited function for a component.
 */
const isLibraryGlyph = (name: string): name is keyof typeof libraryGlyphs =>
  Object.hasOwn(libraryGlyphs, name);
/**
 * Own keys here too, or Icon would hand React an inherited function as a child.
 */
const isDrawnGlyph = (name: string): name is keyof typeof drawnGlyphs => Object.hasOwn(drawnGlyphs, name);

/**
 * Object.keys gives plain strings, hence the cast, which holds because IconName is made of these
 * same two tables. The sort works on the fresh array and goes by character code, so "map" comes
 * before "map-pin" and that before "message".
 */
export const ICON_NAMES = [...Object.keys(libraryGlyphs), ...Object.keys(drawnGlyphs)].sort() as IconName[];

/** For names that come from the server. */
export const isIconName = (name: string): name is IconName => isLibraryGlyph(name) || isDrawnGlyph(name);

/** Of 24: a little finer than the library's own strokes, to go with the text. */
const STROKE = 1.8;

/** Beside a long text a browser would squeeze it. */
const FIRM = [{ flexShrink: 0 }];

/**
 * Draws a name from whichever table has it, with the same size, colour and stroke, so the two
 * kinds can stand side by side. Both ways hide the picture from screen readers: what an icon means
 * has to be said by the text or label of whatever holds it.
 */
export function Icon({ name, color, size = 22 }: { name: IconName; color: string; size?: number }) {
  if (isLibraryGlyph(name)) {
    // The annotation turns the union of all the glyphs' types into one component type, so that the
    // props below are checked against GlyphProps alone.
    const Glyph: ComponentType<GlyphProps> = libraryGlyphs[name];
    // The stroke counts in units of the 24 by 24 canvas and is scaled with it: at the default size
    // of 22 it is 1.8 × 22 / 24 = 1.65 points wide, at 48 it is 3.6.
    return <Glyph size={size} color={color} strokeWidth={STROKE} style={FIRM} aria-hidden />;
  }
  // Drawn shapes inherit stroke, fill and round ends from this Svg, and `color` is what their
  // "currentColor" resolves to. For an unknown name the child is `false`, which React leaves out:
  // an empty square of the same size remains, and the layout around it does not shift.
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      color={color}
      fill="none"
      stroke={color}
      strokeWidth={STROKE}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden
      style={FIRM}
    >
      {/* Nothing for a name that only the server knows. */}
      {isDrawnGlyph(name) && drawnGlyphs[name]}
    </Svg>
  );
}
