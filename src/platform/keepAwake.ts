import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";
import type { KeepAwake } from "./keepAwake.types";

let turns = 0;

export const keepAwake: KeepAwake = () => {
  const tag = `awake ${++turns}`;
  // Without a screen there is none to keep lit.
  const begun = activateKeepAwakeAsync(tag).catch(() => {});
  return () => void begun.then(() => deactivateKeepAwake(tag)).catch(() => {});
};
