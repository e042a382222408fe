// Who could see the last post: the next one begins with that.
import { MEMBERS } from "../../core/audience";
import { KEYS } from "../../core/config";
import { peek, set } from "../../core/kept/storage";
import { sourceOf } from "../../core/kept/stored";
import { VISIBILITIES, type Visibility } from "../feed/api";

export const lastVisibility = sourceOf(
  KEYS.postVis,
  (): Visibility => VISIBILITIES.find((vis) => String(vis) === peek(KEYS.postVis)) ?? MEMBERS,
);

export const keepVisibility = (vis: Visibility): Promise<void> => set(KEYS.postVis, String(vis));
