export interface SendFileOptions {
  url: string;
  /** A file of the phone, as the gallery and the camera name it. */
  fileUri: string;
  /** The name of its field in the form that goes to the server. */
  field: string;
  /** `expectedBytes` is 0 when unknown. */
  onProgress?(sentBytes: number, expectedBytes: number): void;
}

export interface FileOnItsWay {
  /** The server's answer, also a refusal. Rejects without one, and after `cancel`. */
  reply: Promise<{ status: number }>;
  cancel(): void;
}

/** Sends a file as it is, however long it is, as a form. Nothing tells the server who sends it. */
export type SendFile = (options: SendFileOptions) => FileOnItsWay;
