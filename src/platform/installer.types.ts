/** Puts a newer version of the app in the place of this one. */
export interface Installer {
  /**
   * Hands a downloaded package to the system's installer, and resolves when the user comes back from it.
   * Rejects when none opens. To be called while the app is in front: from behind nothing opens at all.
   */
  install(path: string): Promise<void>;
  /** The system's page on which the user allows this app to install others. */
  openPermission(): Promise<void>;
}
