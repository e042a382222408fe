/*
 * Shows a panel at the foot of the screen that offers two ways to a picture. One asks for access
 * to the gallery, lets the person frame a picture, shrinks it and hands the JPEG to the caller's
 * upload; the panel closes only when that succeeded. The other hands over the address of a
 * ready-made picture and closes at once. The picture type decides the frame, the sizes tried, the
 * title and which ready-made pictures appear.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import type { Jpeg } from "../core/asking/server";
import { type TextKey, t } from "../i18n/engine";
import { gallery } from "../platform/gallery";
import { Btn, IconBtn, Popup, type Said, StatusLine, Tap, Txt, usePress } from "../ui/kit";
import { FS, R, SP, usePalette } from "../ui/theme";
import { ResilientImage } from "../ui/widgets/ResilientImage";
import { type ShrinkStep, shrink } from "./shrink";
import { PRESET_AVATARS, PRESET_COVERS } from "./stockPictures";

/**
 * A new type needs an entry in both tables below, or they no longer compile.
 */
export type PictureType = "cover" | "avatar" | "gallery";

interface Use {
  /**
   * A ratio, not a size in pixels: 16 to 9 frames a cover.
   */
  crop: { w: number; h: number };
  /**
   * Tried in order until one result is light enough, so the larger and finer step must come first.
   * A square avatar of 3000 pixels is tried at 800, then at 512.
   */
  steps: readonly ShrinkStep[];
}
const USES: Readonly<Record<PictureType, Use>> = {
  cover: {
    crop: { w: 16, h: 9 },
    steps: [
      [1600, 0.82],
      [1280, 0.7],
    ],
  },
  avatar: {
    crop: { w: 1, h: 1 },
    steps: [
      [800, 0.82],
      [512, 0.7],
    ],
  },
  gallery: {
    crop: { w: 4, h: 3 },
    steps: [
      [1400, 0.82],
      [1024, 0.7],
    ],
  },
};

/**
 * `satisfies` demands a title for each type and still keeps the exact keys, which `t` needs.
 */
const TITLES = {
  cover: "photo_change_cover",
  avatar: "photo_change_avatar",
  gallery: "photo_add_gallery",
} as const satisfies Record<PictureType, TextKey>;

interface PhotoPickerModalProps {
  visible: boolean;
  /**
   * Read at the moment of the pick as well, for the frame and the steps.
   */
  type: PictureType;
  /**
   * Also called after a success, so the owner has to set `visible` to false here.
   */
  onClose: () => void;
  /** The address of a ready-made picture. */
  onSelect: (url: string) => void;
  /** Gives whether the picture was sent; otherwise the panel stays for another try. */
  onUpload: (jpeg: Jpeg) => Promise<boolean>;
}

/** A picture for the head of a profile or the gallery of a business: the person's own, framed, or a ready-made one. */
export function PhotoPickerModal({ visible, type, onClose, onSelect, onUpload }: PhotoPickerModalProps) {
  const c = usePalette();
  const { isBusy, said, run } = usePress();

  // Gives the message to show, or null when there is none. A refused permission and a cancelled
  // pick both give null and leave the panel open.
  async function pickFromGallery(): Promise<Said | null> {
    const { crop, steps } = USES[type];
    const failed: Said = { text: t("photo_upload_failed"), tone: "danger" };
    // `shrink` answers null instead of throwing; the catch is for the permission, the picker and
    // the caller's upload.
    try {
      if (!(await gallery.requestPermission()).granted) return null;
      const [picked] = await gallery.pickPictures({ crop });
      if (!picked) return null;
      const small = await shrink(picked.uri, picked.width, picked.height, steps);
      if (!small || !(await onUpload(small.jpeg))) return failed;
    } catch {
      return failed;
    }
    // Outside the try, so that an error in the owner's handler is not reported as a failed upload.
    onClose();
    return null;
  }

  // Only avatars are round. A gallery picture is offered the same ready-made ones as a cover.
  const isRound = type === "avatar";
  return (
    <Popup open={visible} onClose={onClose} place="foot" label={t(TITLES[type])} testID="photo-picker">
      <View style={styles.head}>
        <Txt size={FS.lg} weight="800" style={styles.title}>
          {t(TITLES[type])}
        </Txt>
        <IconBtn icon="x" label={t("cancel")} onPress={onClose} />
      </View>
      <Btn
        block
        variant="primary"
        icon="camera"
        title={t(isBusy ? "loading" : "photo_from_gallery")}
        disabled={isBusy}
        onPress={() => void run(pickFromGallery)}
        testID="photo-from-gallery"
      />
      <StatusLine {...said} />
      <Txt size={FS.sm} dim>
        {t("photo_preset_gallery")}
      </Txt>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
        {(isRound ? PRESET_AVATARS : PRESET_COVERS).map((url, index) => (
          <Tap
            key={url}
            label={`${t("photo_preset_gallery")} ${index + 1}`}
            onPress={() => {
              // The address goes out as it is, with neither shrinking nor upload, and nothing is
              // waited for before closing.
              onSelect(url);
              onClose();
            }}
            style={[isRound ? styles.round : styles.tile, { backgroundColor: c.card2 }]}
            testID={`photo-preset-${index}`}
          >
            <ResilientImage uri={url} style={StyleSheet.absoluteFill} />
          </Tap>
        ))}
      </ScrollView>
      <Btn block variant="soft" title={t("cancel")} onPress={onClose} />
    </Popup>
  );
}

/**
 * A radius of 32 on a side of 64 makes a circle; the hidden overflow clips the picture, which
 * fills its tile.
 */
const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  title: { flex: 1 },
  row: { gap: SP.s2 },
  round: { width: 64, height: 64, borderRadius: 32, overflow: "hidden" },
  tile: { width: 120, height: 70, borderRadius: R.sm, overflow: "hidden" },
});
