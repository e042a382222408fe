export { contrast, fitted, mix, tint, withAlpha } from "./colour";
export * from "./palette";
export {
  CUSTOM_SEED,
  type CustomPalette,
  customKey,
  DEFAULT_SURFACE,
  DEFAULT_THEME,
  parseCustom,
  type Surface,
} from "./paletteKeys";
export * from "./tokens";
export * from "./usePalette";
