/*
 * Posts one file of the phone as a multipart form and returns at once, with the pending reply and
 * a function that aborts it.
 */
import { File, UploadType } from "expo-file-system";
import type { SendFile } from "./sendFile.types";

export const sendFile: SendFile = ({ url, fileUri, field, onProgress }) => {
  const abort = new AbortController();
  const reply = new File(fileUri).upload(url, {
    httpMethod: "POST",
    uploadType: UploadType.MULTIPART,
    fieldName: field,
    signal: abort.signal,
    // A total below zero, such as -1, reaches the caller as 0, its sign for unknown.
    onProgress: ({ bytesSent, totalBytes }) => onProgress?.(bytesSent, Math.max(0, totalBytes)),
  });
  return { reply, cancel: () => abort.abort() };
};
