/*
 * Maps an event's status to a theme colour; anything but live or rejected is muted.
 */
import { usePalette } from "../../ui/theme";
import type { OwnEvent } from "./api";

export function useStatusColor(status: OwnEvent["status"]): string {
  const { good, danger, muted } = usePalette();
  if (status === "live") return good;
  return status === "rejected" ? danger : muted;
}
