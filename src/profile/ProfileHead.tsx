/*
 * Draws the head of a profile: a cover with a plain picture to fall back on, and a round avatar
 * centred over its lower edge. It holds no state; the caller passes the addresses and, where the
 * pictures can be changed, the buttons.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { PLAIN_COVER } from "../photos/stockPictures";
import { R, SP, usePalette } from "../ui/theme";
import { Avatar } from "../ui/widgets/Avatar";
import { ResilientImage } from "../ui/widgets/ResilientImage";

/**
 * Half of it, 44, is also the negative margin that pulls the avatar up over the cover.
 */
const AVATAR = 88;

interface ProfileHeadProps {
  bannerUrl: string | null;
  avatarUrl: string | null;
  /** Its first letter stands where there is no picture. */
  name: string;
  /**
   * Both slots may stay empty, as for a profile that is only looked at.
   */
  onBanner?: ReactNode;
  onAvatar?: ReactNode;
}

/** A person's cover, and the round picture over its edge. */
export function ProfileHead({ bannerUrl, avatarUrl, name, onBanner, onAvatar }: ProfileHeadProps) {
  const c = usePalette();
  return (
    <View>
      <View style={[styles.cover, { backgroundColor: c.card2 }]}>
        <ResilientImage uri={bannerUrl} fallbackUri={PLAIN_COVER} style={StyleSheet.absoluteFill} />
        <View style={styles.corner}>{onBanner}</View>
      </View>
      <View style={[styles.avatar, { backgroundColor: c.card, borderColor: c.card }]}>
        <Avatar url={avatarUrl} name={name} size={AVATAR} look="accent" />
        <View style={styles.beside}>{onAvatar}</View>
      </View>
    </View>
  );
}

/**
 * The cover cuts off what leaves its rounded corners, so the avatar has to be its sibling and not
 * its child.
 */
const styles = StyleSheet.create({
  cover: { height: 160, borderRadius: R.lg, overflow: "hidden" },
  corner: { position: "absolute", right: SP.s3, bottom: SP.s3 },
  avatar: { alignSelf: "center", marginTop: -AVATAR / 2, borderWidth: 4, borderRadius: AVATAR },
  beside: { position: "absolute", right: -SP.s2, bottom: -SP.s1 },
});
