import { useEffect, useState } from "react";
import { copy } from "./share";

const TOLD_MS = 2500;

/** For a button that copies a text, and says so for a moment. */
export function useCopying(text: string): { isCopied: boolean; onPress: () => void } {
  const [isCopied, setCopied] = useState(false);
  useEffect(() => {
    if (!isCopied) return;
    const timer = setTimeout(() => setCopied(false), TOLD_MS);
    return () => clearTimeout(timer);
  }, [isCopied]);
  return { isCopied, onPress: () => void copy(text).then(setCopied) };
}
