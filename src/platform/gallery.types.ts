export interface PickedPicture {
  uri: string;
  /** In pixels as it is shown, upright; 0 when unknown. */
  width: number;
  height: number;
  /** What the camera wrote into it, by the names of the EXIF standard. */
  exif?: Readonly<Record<string, unknown>>;
}

export interface PickOptions {
  /** Several at once. A picker may give more than `limit`. */
  multiple?: boolean;
  limit?: number;
  /** The person frames the one picture: in a fixed shape, or any. */
  crop?: { w: number; h: number } | "free";
  exif?: boolean;
  /** 1, the default, leaves the picture as it is. */
  quality?: number;
}

export interface PickedClip {
  uri: string;
  /** 0 when unknown. */
  durationMs: number;
}

/** Pictures and clips that are on the phone already. */
export interface Gallery {
  /** For who asks before the picker opens. */
  requestPermission(): Promise<{ granted: boolean }>;
  /** None when the person changed their mind. Rejects when no picker opens or a picture cannot be read. */
  pickPictures(options?: PickOptions): Promise<readonly PickedPicture[]>;
  pickClip(): Promise<PickedClip | null>;
}
