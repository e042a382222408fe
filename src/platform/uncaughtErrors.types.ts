export type UncaughtHandler = (error: unknown, isFatal: boolean) => void;

/** The one handler of errors that no code handled. */
export interface UncaughtErrors {
  getHandler(): UncaughtHandler | null;
  setHandler(handler: UncaughtHandler): void;
}
