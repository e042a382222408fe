import { loadAsync } from "expo-font";
import regular from "../../assets/fonts/Manrope_400Regular.ttf";
import medium from "../../assets/fonts/Manrope_500Medium.ttf";
import semiBold from "../../assets/fonts/Manrope_600SemiBold.ttf";
import bold from "../../assets/fonts/Manrope_700Bold.ttf";
import extraBold from "../../assets/fonts/Manrope_800ExtraBold.ttf";
import type { Fonts } from "./fonts.types";

export const fonts: Fonts = {
  load: () =>
    loadAsync({
      Manrope_400Regular: regular,
      Manrope_500Medium: medium,
      Manrope_600SemiBold: semiBold,
      Manrope_700Bold: bold,
      Manrope_800ExtraBold: extraBold,
    }),
};
