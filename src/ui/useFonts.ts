import { useEffect, useState } from "react";
import { caught } from "../core/navlog/record";
import { fonts } from "../platform/fonts";

const WAIT_MS = 5000;

function loadFonts(): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, WAIT_MS);
    void fonts
      .load()
      .catch(caught("fonts.load"))
      .finally(() => {
        clearTimeout(timer);
        resolve();
      });
  });
}

/** Whether the app may show itself: with its own faces, or with the system's when those fail to come. */
export function useFonts(): boolean {
  const [areLoaded, setLoaded] = useState(false);
  useEffect(() => {
    void loadFonts().then(() => setLoaded(true));
  }, []);
  return areLoaded;
}
