import { useEffect, useState } from "react";
import { caught } from "../../core/navlog/record";
import { appState } from "../../platform/appState";
import { cameraRights } from "../../platform/cameraRights";
import { links } from "../../platform/links";

const RIGHTS = [cameraRights.camera, cameraRights.microphone];

async function isAllowed(): Promise<boolean> {
  const all = await Promise.all(RIGHTS.map((right) => right.get()));
  return all.every(({ granted }) => granted);
}

/** Only what the user was never asked. */
async function askFirst(): Promise<void> {
  for (const right of RIGHTS) if ((await right.get()).status === "undetermined") await right.request();
}

/** Asks again; where the system no longer does, only its settings help. */
async function askAgain(): Promise<void> {
  let isAsked = false;
  for (const right of RIGHTS) {
    const { granted, canAskAgain } = await right.get();
    if (granted || !canAskAgain) continue;
    isAsked = true;
    await right.request();
  }
  if (!isAsked) await links.openAppSettings();
}

/** Whether camera and microphone may be used; null until the phone tells. `allow` asks the user once more. */
export function useFilmingRight(): { isGranted: boolean | null; allow: () => void } {
  const [isGranted, setGranted] = useState<boolean | null>(null);
  const [after] = useState(() => async (step: () => Promise<void>) => {
    await step().catch(caught("videoCapture.rights"));
    setGranted(await isAllowed().catch(() => false));
  });
  useEffect(() => {
    void after(askFirst);
    // The system's settings may have changed it behind the app's back.
    return appState.onChange((state) => state === "active" && void after(async () => {}));
  }, [after]);
  return { isGranted, allow: () => void after(askAgain) };
}
