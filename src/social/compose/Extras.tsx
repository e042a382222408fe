/*
 * Offers the tools that add something to a post: photo, clip, place, emoji, poll and quote, with a
 * count of the characters used. Photo, gallery clip and place first ask for a permission, then
 * fetch, and only then change the composition; a refusal leads to the app's settings and an error
 * to a dialog. Poll, quote and emoji are plain changes of the text. What has been attached is
 * drawn from the composition above the tools, while local state holds just what is open or
 * running.
 */
import { useState } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { caught } from "../../core/navlog/record";
import { useSource } from "../../core/useSource";
import { t } from "../../i18n/engine";
import { gallery } from "../../platform/gallery";
import { links } from "../../platform/links";
import { location } from "../../platform/location";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { ChipRow, IconBtn, showDialog, Tap, Txt, useLoaded } from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";
import { AttachmentPreview } from "./AttachmentPreview";
import { BODY_MAX, QUICK_EMOJI, withMore, withPoll, withQuote } from "./body";
import type { Composition } from "./composition";
import { clipRight } from "./pages";
import { placeHere } from "./placeHere";
import { VideoCapture } from "./VideoCapture";

/** The system would not ask again at once: its settings always help. */
const askForRight = (title: string, text: string): void =>
  showDialog(title, text, [
    { text: t("cancel"), style: "cancel" },
    { text: t("sf_cam_allow"), onPress: () => void links.openAppSettings().catch(() => {}) },
  ]);

/**
 * Takes the place and title first and returns the handler for a catch, so the error is recorded
 * under that place and the user is told as well.
 */
const failedAt = (where: string, title: string) => (error: unknown) => {
  caught(where)(error);
  showDialog(title, t("sf_err_other"));
};

/**
 * Has already told the user about a refusal when it gives false, so callers simply stop.
 */
async function mayPick(title: string): Promise<boolean> {
  const { granted } = await gallery.requestPermission();
  if (!granted) askForRight(title, t("photo_perm_need"));
  return granted;
}

async function pickPhoto(composition: Composition): Promise<void> {
  if (!(await mayPick(t("sf_attach_photo")))) return;
  // Picking nothing leaves photo undefined; the draft then keeps whatever it had, and no error is
  // shown.
  const [photo] = await gallery.pickPictures({ crop: "free", quality: 0.8 });
  if (photo) composition.attachPhoto(photo);
}

/**
 * Same course as for a photo: permission, picker, and a change to the draft only when something
 * was picked.
 */
async function pickVideo(composition: Composition): Promise<void> {
  if (!(await mayPick(t("sf_attach_video")))) return;
  const clip = await gallery.pickClip();
  if (clip) composition.attachClip(clip);
}

async function pickLocation(composition: Composition): Promise<void> {
  const { granted } = await location.foreground.request();
  // The draft is edited after the place has been found. If placeHere fails, the error passes to
  // the caller's catch and the earlier place stays.
  if (granted) composition.edit({ place: await placeHere() });
  else askForRight(t("sf_attach_geo"), t("loc_perm_need"));
}

/** What can be put into a post besides words. */
export function Extras({ composition }: { composition: Composition }) {
  const c = usePalette();
  const { text, attachment, place, isSending } = useSource(composition);
  // Undefined until loaded: meanwhile there is neither a video button nor a VideoCapture, which
  // needs the longest duration from here.
  const clips = useLoaded(clipRight, { eachOpening: true }).value;
  const [isFilming, setFilming] = useState(false);
  // While true a spinner stands in for the pin button, so a second search cannot be started during
  // the first.
  const [isLocating, setLocating] = useState(false);
  const [hasEmoji, setEmoji] = useState(false);

  const addVideo = () =>
    showDialog(t("sf_attach_video"), "", [
      { text: t("sf_video_shoot"), onPress: () => setFilming(true) },
      {
        text: t("sf_video_gallery"),
        // The promise is not awaited by the dialog, so it needs its own catch; the same holds for
        // the photo button.
        onPress: () => void pickVideo(composition).catch(failedAt("socialPost.clip", t("sf_attach_video"))),
      },
      { text: t("cancel"), style: "cancel" },
    ]);
  const locate = async () => {
    setLocating(true);
    // The catch sits inside the await, so the line after it is reached on success, refusal and
    // failure alike, and the spinner goes away each time.
    await pickLocation(composition).catch(failedAt("socialPost.place", t("sf_attach_geo")));
    setLocating(false);
  };
  // One button of the row. Sending locks them all, whatever the caller passes; isOn only changes
  // the colour. The testID comes from the icon: "map-pin" gives "post-map-pin".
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

  // The count is text.length, which measures UTF-16 units, so many a single emoji adds 2 or more.
  // It takes the danger colour as soon as BODY_MAX is reached, not only beyond it.
  return (
    <>
      {attachment && (
        <AttachmentPreview
          attachment={attachment}
          disabled={isSending}
          onRetry={composition.retryUpload}
          onRemove={composition.detach}
        />
      )}
      {place && (
        <View style={styles.place} testID="post-place">
          <Icon name="map-pin" color={c.accent} size={18} />
          <Txt size={FS.sm} weight="600" numberOfLines={1} style={styles.placeName}>
            {place.name}
          </Txt>
          <IconBtn
            icon="x"
            size={18}
            label={t("delete")}
            disabled={isSending}
            onPress={() => composition.edit({ place: null })}
          />
        </View>
      )}
      <View style={styles.tools}>
        {tool(
          "image",
          t("sf_attach_photo"),
          () => void pickPhoto(composition).catch(failedAt("socialPost.photo", t("sf_attach_photo"))),
          attachment?.kind === "photo",
        )}
        {clips?.isOn && tool("video", t("sf_attach_video"), addVideo, attachment?.kind === "clip")}
        {isLocating ? (
          <View style={styles.tool}>
            <ActivityIndicator aria-label={t("sf_geo_locating")} color={c.accent} />
          </View>
        ) : (
          tool("map-pin", t("sf_attach_geo"), () => void locate(), place !== null)
        )}
        {tool("smile", t("sf_attach_smile"), () => setEmoji(!hasEmoji), hasEmoji)}
        {add("poll", t("sf_attach_poll"), withPoll(text))}
        {add("quote", "Цитата", withQuote(text))}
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
            // VideoCapture is visible by this state alone, so finishing must reset it just as
            // cancelling does.
            setFilming(false);
            // A filmed clip enters the draft by the same method as one from the gallery.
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
 * The tools reach SP.s2 beyond the row's edges on both sides, and the count takes the same amount
 * back as padding, so its digits still end at the edge. The spinner uses the same box as a button,
 * so the row does not shift while locating.
 */
const styles = StyleSheet.create({
  tools: { flexDirection: "row", alignItems: "center", marginHorizontal: -SP.s2 },
  tool: { width: TOOL, height: TAP, alignItems: "center", justifyContent: "center" },
  count: { flex: 1, textAlign: "right", paddingRight: SP.s2 },
  place: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  placeName: { flex: 1 },
  emoji: { width: TAP, height: TAP, alignItems: "center", justifyContent: "center" },
});
