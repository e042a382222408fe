export interface EncodedPicture {
  bytes: Uint8Array<ArrayBuffer>;
  width: number;
  height: number;
}

export interface PictureEncoder {
  /**
   * Writes a picture anew as JPEG, upright and without anything the camera had noted in it, such as the place.
   * `size` gives one side, the other follows; without it the picture keeps its size. `quality` goes from 0 to 1.
   * Rejects for what is no picture.
   */
  toJpeg(
    uri: string,
    size: { width: number } | { height: number } | null,
    quality: number,
  ): Promise<EncodedPicture>;
}
