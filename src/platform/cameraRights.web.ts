/*
 * Backs the camera and the microphone with a simulated permission each, under separate names.
 */
import { simulatedPermission } from "./browser/permissions";
import type { CameraRights } from "./cameraRights.types";

export const cameraRights: CameraRights = {
  camera: simulatedPermission("camera"),
  microphone: simulatedPermission("microphone"),
};
