export interface FileEntry {
  name: string;
  isFile: boolean;
  sizeBytes: number;
  /** 0 when unknown. */
  modifiedMs: number;
}

export interface DownloadProgress {
  writtenBytes: number;
  /** Null where the server does not say. */
  expectedBytes: number | null;
}

export interface DownloadOptions {
  headers?: Readonly<Record<string, string>>;
  onProgress?(progress: DownloadProgress): void;
  signal?: AbortSignal;
}

/**
 * The phone's files. Everything but a download is done when it returns: the crash reporter writes
 * inside the handler of an uncaught error. What cannot be done throws.
 */
export interface Files {
  /** Both end with "/". */
  readonly documentDir: string;
  readonly cacheDir: string;
  /** The app's folder that a cable reaches and no other app can read; null where there is none. Ends with "/". */
  readonly sharedDir: string | null;
  /** What the app's logs may take up together. */
  readonly maxLogBytes: number;
  /** Makes a directory with its parents where it is missing. */
  ensureDir(path: string): void;
  list(path: string): FileEntry[];
  /** Null when there is no such file. */
  info(path: string): FileEntry | null;
  readText(path: string): string;
  writeText(path: string, text: string): void;
  appendText(path: string, text: string): void;
  /** Replaces a file that already has the new name. */
  rename(path: string, newPath: string): void;
  remove(path: string): void;
  /**
   * The file is there once it is whole. Rejects on a failure, on a status other than success and when `signal`
   * ends it: by itself it may wait for a silent server for ever.
   */
  download(url: string, path: string, options?: DownloadOptions): Promise<void>;
}
