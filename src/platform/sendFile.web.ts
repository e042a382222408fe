/*
 * Posts a file as a form from the browser, through XMLHttpRequest where it exists, for its upload
 * progress, and through plain fetch elsewhere. The simulated network is asked before sending and
 * watched until the request ends, so going offline breaks an upload as a cancel does.
 */
import { network } from "./network.web";
import type { SendFile, SendFileOptions } from "./sendFile.types";

async function formOf({ fileUri, field }: SendFileOptions): Promise<FormData> {
  const form = new FormData();
  // An address of the page's own: it is there without a network, too.
  form.append(field, await (await fetch(fileUri)).blob(), "file");
  return form;
}

/** The browser's `fetch` tells nothing of its progress. */
async function send(options: SendFileOptions, signal: AbortSignal): Promise<{ status: number }> {
  const { url, onProgress } = options;
  const body = await formOf(options);
  if (typeof XMLHttpRequest === "undefined") {
    const { status } = await fetch(url, { method: "POST", body, signal });
    return { status };
  }
  // XMLHttpRequest knows nothing of the simulated network, so being offline has to be turned into
  // a failure here.
  if ((await network.fetch()).isConnected === false) throw new TypeError("Network request failed");
  const request = new XMLHttpRequest();
  const fail = () => request.abort();
  const endWatch = network.onChange(({ isConnected }) => {
    if (isConnected === false) fail();
  });
  signal.addEventListener("abort", fail);
  return new Promise<{ status: number }>((resolve, reject) => {
    const rejected = () => reject(new TypeError("Network request failed"));
    request.upload.onprogress = ({ loaded, total }) => onProgress?.(loaded, total);
    request.onload = () => resolve({ status: request.status });
    request.onerror = rejected;
    request.onabort = rejected;
    request.open("POST", url);
    request.send(body);
    // A cancel while the form was being built came before the abort listener existed. It is caught
    // up here, after send, since aborting an unsent request fires no event and the reply would
    // stay pending.
    if (signal.aborted) fail();
  }).finally(endWatch);
}

export const sendFile: SendFile = (options) => {
  const abort = new AbortController();
  return { reply: send(options, abort.signal), cancel: () => abort.abort() };
};
