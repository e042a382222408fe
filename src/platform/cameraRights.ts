/*
 * Puts expo-camera's separate questions for camera and microphone into one shape, with
 * permissionOf turning each answer into the app's own Permission. Only the request calls can make
 * the system ask the person.
 */
import { Camera } from "expo-camera";
import type { CameraRights } from "./cameraRights.types";
import { permissionOf } from "./permission";

export const cameraRights: CameraRights = {
  camera: {
    get: async () => permissionOf(await Camera.getCameraPermissionsAsync()),
    request: async () => permissionOf(await Camera.requestCameraPermissionsAsync()),
  },
  microphone: {
    get: async () => permissionOf(await Camera.getMicrophonePermissionsAsync()),
    request: async () => permissionOf(await Camera.requestMicrophonePermissionsAsync()),
  },
};
