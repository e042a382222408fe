/*
 * Draws the row of buttons that add something to a post, the strip of emoji and the count of
 * characters. The text buttons work out a longer text and write it through edit; photo, gallery
 * video and place are left to functions that get the composition itself; a filmed clip comes back
 * from the camera sheet and is attached here. Which panel is open is state of this component,
 * while what is added belongs to the composition. The buttons are off while the post is being
 * sent.
 */
import { useState } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import type { IconName } from "../../ui/icons/Icon";
import { ChipRow, IconBtn, showDialog, Tap, Txt, useLoaded } from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";
import { clipRight } from "./authors";
import { BODY_MAX, QUICK_EMOJI, withMore, withPoll, withQuote } from "./body";
import type { Composition } from "./composition";
import { pickLocation, pickPhoto, pickVideo } from "./pick";
import { VideoCapture } from "./VideoCapture";

/** What can be put into a post besides the words that are typed. */
export function Tools({ composition }: { composition: Composition }) {
  const c = usePalette();
  const text = useSource(composition, (draft) => draft.text);
  const attached = useSource(composition, (draft) => draft.attachment?.kind);
  const hasPlace = useSource(composition, (draft) => draft.place !== null);
  const isSending = useSource(composition, (draft) => draft.isSending);
  // As long as this has no value, neither the video button nor the camera sheet is drawn.
  const clips = useLoaded(clipRight, { eachOpening: true }).value;
  const [isFilming, setFilming] = useState(false);
  const [isLocating, setLocating] = useState(false);
  const [hasEmoji, setEmoji] = useState(false);

  const addVideo = () =>
    showDialog(t("sf_attach_video"), "", [
      { text: t("sf_video_shoot"), onPress: () => setFilming(true) },
      { text: t("sf_video_gallery"), onPress: () => void pickVideo(composition) },
      { text: t("cancel"), style: "cancel" },
    ]);
  const locate = async () => {
    // A spinner stands in place of the button until the search is over, so a second one cannot be
    // started meanwhile.
    setLocating(true);
    await pickLocation(composition);
    setLocating(false);
  };
  // isOn changes only the colour. The testID comes from the icon, so "map-pin" gives post-map-pin,
  // and another icon means another id.
  const tool = (icon: IconName, label: string, onPress: () => void, isOn = false, disabled = false) => (
    <IconBtn
      icon={icon}
      label={label}
      color={isOn ? c.accent : c.muted}
      disabled={disabled || isSending}
      onPress={onPress}
      style={styles.tool}
      testID={`post-${icon}`}
    />
  );
  /** One that would not fit does nothing, and shows it. */
  const add = (icon: IconName, label: string, longer: string) =>
    tool(icon, label, () => composition.edit({ text: longer }), false, longer === text);

  // The poll and quote texts are worked out at each render, because add compares them with the
  // present one. At 495 characters a poll needs 14 more, comes back as the same text and its
  // button is off; a quote needs 3 and still fits.
  return (
    <>
      <View style={styles.tools}>
        {tool("image", t("sf_attach_photo"), () => void pickPhoto(composition), attached === "photo")}
        {clips?.isOn && tool("video", t("sf_attach_video"), addVideo, attached === "clip")}
        {isLocating ? (
          <View style={styles.tool}>
            <ActivityIndicator aria-label={t("sf_geo_locating")} color={c.accent} />
          </View>
        ) : (
          tool("map-pin", t("sf_attach_geo"), () => void locate(), hasPlace)
        )}
        {tool("smile", t("sf_attach_smile"), () => setEmoji(!hasEmoji), hasEmoji)}
        {add("poll", t("sf_attach_poll"), withPoll(text))}
        {add("quote", t("sf_attach_quote"), withQuote(text))}
        <Txt size={FS.cap} dim color={text.length >= BODY_MAX ? c.danger : undefined} style={styles.count}>
          {`${text.length}/${BODY_MAX}`}
        </Txt>
      </View>
      {hasEmoji && (
        <ChipRow>
          {QUICK_EMOJI.map((emoji) => (
            <Tap
              key={emoji}
              disabled={isSending}
              onPress={() => composition.edit({ text: withMore(text, emoji) })}
              style={styles.emoji}
            >
              <Txt size={FS.xl}>{emoji}</Txt>
            </Tap>
          ))}
        </ChipRow>
      )}
      {clips && (
        <VideoCapture
          visible={isFilming}
          maxSec={clips.maxSeconds}
          onCancel={() => setFilming(false)}
          onDone={(clip) => {
            // VideoCapture does not close itself after a clip, so it is closed here.
            setFilming(false);
            // Starts the upload at once and takes the place of any photo or clip that was attached
            // before.
            composition.attachClip(clip);
          }}
        />
      )}
    </>
  );
}

// Six of them and the count stand on one line of the narrowest phone.
const TOOL = 40;

/**
 * The row reaches SP.s2 beyond its container on both sides; the count takes the same amount back
 * as padding, so its digits end at the container's edge.
 */
const styles = StyleSheet.create({
  tools: { flexDirection: "row", alignItems: "center", marginHorizontal: -SP.s2 },
  tool: { width: TOOL, height: TAP, alignItems: "center", justifyContent: "center" },
  count: { flex: 1, textAlign: "right", paddingRight: SP.s2 },
  emoji: { width: TAP, height: TAP, alignItems: "center", justifyContent: "center" },
});
