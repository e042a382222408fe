import type { Permission } from "./permission.types";

interface Right {
  /** What the system says, without a question. */
  get(): Promise<Permission>;
  request(): Promise<Permission>;
}

export interface CameraRights {
  camera: Right;
  microphone: Right;
}
