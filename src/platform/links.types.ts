/** Addresses that come to the app, and those it hands to others. */
export interface Links {
  /** The address that launched the app. */
  launchUrl(): Promise<string | null>;
  /** Those that come while it runs. */
  onUrl(listener: (url: string) => void): () => void;
  /**
   * Hands an address to the app that takes it: web, "tel:", "mailto:". Rejects when none does. Does nothing unless this
   * app is in front.
   */
  open(url: string): Promise<void>;
  /** Shows a web page on top of the app. Rejects without a browser that can. */
  openPage(url: string, toolbarColor?: string): Promise<void>;
  /** The app's own page in the system's settings. */
  openAppSettings(): Promise<void>;
}
