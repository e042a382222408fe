// The interface's colours: the user's theme, by day or by night. The map has a scheme of its own.
import { createState } from "../../core/state/state";
import { sunScheme } from "../../map/style/mapStyles";
import { shownStyle } from "../../map/style/shownStyle";
import { DEFAULT_THEME, type Palette, paletteFor, setSurface } from "../../ui/theme";
import { getPalette, getSurface, getTheme, type ThemeChoice } from "../../ui/theme/look";

interface Appearance {
  choice: ThemeChoice;
  dark: boolean;
  /** The theme's name, or the key of own colours. */
  palette: string;
  c: Palette;
}

const of = (choice: ThemeChoice, dark: boolean, palette: string): Appearance => ({
  choice,
  dark,
  palette,
  c: paletteFor(palette, dark),
});

const state = createState<Appearance>(of("dark", true, DEFAULT_THEME));
export const { read, onChange } = state;

function take(next: Appearance): void {
  const now = read();
  if (next.choice !== now.choice || next.c !== now.c || next.palette !== now.palette) state.set(next);
}

/** Whether a theme choice means night now; by itself it follows the sun where the phone is. */
async function resolveDark(choice: ThemeChoice): Promise<boolean> {
  return choice === "auto" ? (await sunScheme()) === "night" : choice === "dark";
}

export async function loadAppearance(): Promise<void> {
  const theme = getTheme();
  const [choice, dark, surface, palette] = await Promise.all([
    theme,
    theme.then(resolveDark),
    getSurface(),
    getPalette(),
  ]);
  setSurface(surface);
  take(of(choice, dark, palette));
}

const SUN_CHECK_MS = 60_000;

async function lookAtSun(): Promise<void> {
  if (read().choice !== "auto") return;
  const dark = await resolveDark("auto");
  const { choice, palette } = read();
  if (choice === "auto") take(of(choice, dark, palette));
}

/** Gives the function that ends it. */
export function followSun(): () => void {
  const timer = setInterval(lookAtSun, SUN_CHECK_MS);
  // With the first position the map learns where it is day: the screens turn with it.
  const end = shownStyle.onChange(() => void lookAtSun());
  return () => {
    clearInterval(timer);
    end();
  };
}
