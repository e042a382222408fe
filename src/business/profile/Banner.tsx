/*
 * Draws the banner of a business with its logo hanging half over the lower edge. The caller may
 * pass buttons for either picture, and without them the same head serves for plain viewing. Where
 * a picture can't be shown, a stock cover or a briefcase icon takes its place.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { PLAIN_COVER } from "../../photos/stockPictures";
import { Icon } from "../../ui/icons/Icon";
import { R, SP, usePalette } from "../../ui/theme";
import { ResilientImage } from "../../ui/widgets/ResilientImage";

const HEIGHT = 150;
/**
 * Other sizes follow from this one: the logo is pulled up by 40, half its height, and its picture
 * is 72 wide, which is 80 less a border of 4 on both sides.
 */
const LOGO = 80;

/**
 * Both addresses are required strings, while the buttons may be left out.
 */
interface BannerProps {
  bannerUrl: string;
  logoUrl: string;
  /** On the banner and on the logo: buttons that change them. */
  onBanner?: ReactNode;
  onLogo?: ReactNode;
}

/** The head of a business: its picture, and its logo over the lower edge. */
export function Banner({ bannerUrl, logoUrl, onBanner, onLogo }: BannerProps) {
  const c = usePalette();
  return (
    <View>
      <View style={[styles.banner, { backgroundColor: c.card2 }]}>
        <ResilientImage uri={bannerUrl} fallbackUri={PLAIN_COVER} style={StyleSheet.absoluteFill} />
        <View style={styles.corner}>{onBanner}</View>
      </View>
      <View style={[styles.logo, { backgroundColor: c.card2, borderColor: c.card }]}>
        <ResilientImage
          uri={logoUrl}
          fallbackComponent={<Icon name="briefcase" color={c.muted} size={30} />}
          style={styles.picture}
        />
        <View style={styles.beside}>{onLogo}</View>
      </View>
    </View>
  );
}

/**
 * The banner clips its content to the rounded corners. The logo must therefore stay its sibling
 * and not its child, or the part below the edge would be cut off. The logo itself doesn't clip,
 * since its button sits partly outside it.
 */
const styles = StyleSheet.create({
  banner: { height: HEIGHT, borderRadius: R.lg, overflow: "hidden" },
  corner: { position: "absolute", right: SP.s3, bottom: SP.s3 },
  logo: {
    alignSelf: "center",
    alignItems: "center",
    justifyContent: "center",
    width: LOGO,
    height: LOGO,
    marginTop: -LOGO / 2,
    borderWidth: 4,
    borderRadius: R.lg,
  },
  picture: { width: LOGO - 8, height: LOGO - 8, borderRadius: R.md },
  beside: { position: "absolute", right: -SP.s3, bottom: -SP.s2 },
});
