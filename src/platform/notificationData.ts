import type { NotificationData } from "./notifications.types";

const isRecord = (value: unknown): value is NotificationData =>
  typeof value === "object" && value !== null && !Array.isArray(value);

/** The data of a message. On its way it may have been wrapped as JSON in the text `dataString`. */
export function notificationData(data: unknown): NotificationData {
  if (!isRecord(data)) return {};
  const wrapped = data["dataString"];
  if (typeof wrapped !== "string") return data;
  try {
    const inner: unknown = JSON.parse(wrapped);
    return isRecord(inner) ? inner : data;
  } catch {
    return data;
  }
}
