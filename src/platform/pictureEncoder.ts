/*
 * Renders a picture through Expo's manipulator, saves it as a JPEG file and gives back the bytes
 * with the saved size.
 */
import { File } from "expo-file-system";
import { ImageManipulator, SaveFormat } from "expo-image-manipulator";
import type { PictureEncoder } from "./pictureEncoder.types";

export const pictureEncoder: PictureEncoder = {
  async toJpeg(uri, size, quality) {
    const steps = ImageManipulator.manipulate(uri);
    if (size) steps.resize(size);
    const picture = await steps.renderAsync();
    try {
      const saved = await picture.saveAsync({ format: SaveFormat.JPEG, compress: quality });
      const file = new File(saved.uri);
      try {
        // The await matters: without it the file would be deleted before its bytes are read. It is
        // deleted after a failed read, too.
        return { bytes: await file.bytes(), width: saved.width, height: saved.height };
      } finally {
        file.delete();
      }
    } finally {
      // Each holds a whole picture in memory until the script's garbage is collected.
      picture.release();
      steps.release();
    }
  },
};
