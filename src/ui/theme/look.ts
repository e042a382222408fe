// How the user wants the app to look.
import { KEYS } from "../../core/config";
import { get, peek, set } from "../../core/kept/storage";
import { sourceOf, storedWord } from "../../core/kept/stored";
import {
  CUSTOM_SEED,
  type CustomPalette,
  customKey,
  DEFAULT_SURFACE,
  DEFAULT_THEME,
  parseCustom,
  type Surface,
} from "./paletteKeys";

export type ThemeChoice = "light" | "dark" | "auto";
/**
 * "auto" stands outside the list of words, as the value to fall back on.
 */
export const {
  read: getTheme,
  write: setTheme,
  source: themeChoice,
} = storedWord<ThemeChoice>(KEYS.theme, ["light", "dark"], "auto");

/**
 * `||` rather than `??`, so an empty stored text also gives the default theme.
 */
export const getPalette = async (): Promise<string> => (await get(KEYS.palette)) || DEFAULT_THEME;
export const paletteChoice = sourceOf(KEYS.palette, () => peek(KEYS.palette) || DEFAULT_THEME);
/**
 * The key is stored unchecked; `themeByKey` turns an unknown one into the default theme.
 */
export const setPalette = (key: string): Promise<void> => set(KEYS.palette, key);

export const {
  read: getSurface,
  write: setSurfacePref,
  source: surfaceChoice,
} = storedWord<Surface>(KEYS.surface, ["classic"], DEFAULT_SURFACE);

/**
 * Text that `parseCustom` cannot read gives the seed colours, whereas `customChoice` hands on any
 * non-empty text unparsed.
 */
export const getCustom = async (): Promise<CustomPalette> =>
  parseCustom(await get(KEYS.paletteCustom)) ?? CUSTOM_SEED;
/** The key of the own colours that were chosen last. */
export const customChoice = sourceOf(
  KEYS.paletteCustom,
  () => peek(KEYS.paletteCustom) || customKey(CUSTOM_SEED),
);
/**
 * Stored in the form of `customKey`, which `paletteFor` can parse as it is.
 */
export const setCustom = (palette: CustomPalette): Promise<void> =>
  set(KEYS.paletteCustom, customKey(palette));
