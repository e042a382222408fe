import { type PermissionResponse, PermissionStatus } from "expo";
import type { Permission } from "./permission.types";

/** What an Expo module answers about a permission, in our words. */
export const permissionOf = ({ granted, canAskAgain, status }: PermissionResponse): Permission => ({
  granted,
  canAskAgain,
  status: granted ? "granted" : status === PermissionStatus.UNDETERMINED ? "undetermined" : "denied",
});
