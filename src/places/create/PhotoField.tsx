/*
 * Shows the photo it is given with a button to remove it, or else a tile that opens the gallery.
 * It keeps no photo of its own: choosing and removing both go through `onChange`, and the view
 * changes once the parent passes a new `photo` back. The tile hands `pick` to `run`, and what is
 * to be told to the user is spread into the status line at the bottom.
 */
import { StyleSheet, View } from "react-native";
import { caught } from "../../core/navlog/record";
import { t } from "../../i18n/engine";
import { gallery } from "../../platform/gallery";
import type { PickedPicture } from "../../platform/gallery.types";
import { Icon } from "../../ui/icons/Icon";
import { IconBtn, Labelled, type Said, StatusLine, Tap, Txt, usePress } from "../../ui/kit";
import { R, SP, usePalette } from "../../ui/theme";
import { ResilientImage } from "../../ui/widgets/ResilientImage";

interface PhotoFieldProps {
  photo: PickedPicture | null;
  onChange: (photo: PickedPicture | null) => void;
}

/** One photo, framed by whoever picks it. */
export function PhotoField({ photo, onChange }: PhotoFieldProps) {
  const c = usePalette();
  const { said, run } = usePress();
  const bad = (text: string): Said => ({ text, tone: "danger" });
  const pick = async (): Promise<Said | null> => {
    try {
      // Permission comes first: a refusal ends here with its own message, and the picker does not
      // open.
      const { granted } = await gallery.requestPermission();
      if (!granted) return bad(t("places_err_gallery"));
      // An empty list leaves `picked` undefined. `onChange` is then not called and null is
      // returned as after a good pick, so coming back without a picture is no error.
      const [picked] = await gallery.pickPictures({ crop: "free", exif: true });
      if (picked) onChange(picked);
      return null;
    } catch (error) {
      // Whatever throws above lands here, an error inside `onChange` included. It is recorded and
      // turned into a message, so `pick` resolves instead of rejecting.
      caught("CreatePlaceSheet.photo")(error);
      return bad(t("places_err_photo"));
    }
  };
  return (
    <Labelled caption={t("places_photo_label")}>
      {photo ? (
        <View>
          <ResilientImage
            uri={photo.uri}
            label={t("places_photo_label")}
            style={[styles.photo, { backgroundColor: c.card2 }]}
          />
          <IconBtn
            icon="x"
            label={t("ph_del")}
            look="bordered"
            onPress={() => onChange(null)}
            style={styles.remove}
            testID="create-photo-remove"
          />
        </View>
      ) : (
        <Tap
          onPress={() => void run(pick)}
          style={[styles.add, { borderColor: c.muted }]}
          testID="create-photo"
        >
          <Icon name="camera" color={c.accent} size={22} />
          <Txt weight="700" color={c.accent}>
            {t("places_add_photo")}
          </Txt>
        </Tap>
      )}
      <StatusLine {...said} />
    </Labelled>
  );
}

const styles = StyleSheet.create({
  photo: { width: "100%", height: 160, borderRadius: R.md },
  remove: { position: "absolute", top: SP.s2, right: SP.s2 },
  add: {
    minHeight: 72,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: SP.s2,
    borderWidth: 1,
    borderStyle: "dashed",
    borderRadius: R.md,
  },
});
