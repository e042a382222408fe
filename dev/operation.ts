// What one operation of the stand-in server is given, and what it may answer.
import type { IncomingMessage } from "node:http";
import { Readable } from "node:stream";
import type { World } from "./world.ts";

/** What an operation gets to see. JSON bodies arrive parsed, uploads as bytes. */
export interface Call {
  world: World;
  /** The fields of a JSON body; empty for a GET. */
  body: Readonly<Record<string, unknown>>;
  bytes: Buffer;
  query: URLSearchParams;
  headers: IncomingMessage["headers"];
  /** What follows the operation's path, when that ends with "/": the id of a picture, a tile's numbers. */
  rest: string;
}

/**
 * An object or list is sent as JSON with status 200; anything else is a `Reply`. Refusals go with status 200,
 * too, as `{ error: "already_bound" }`: of other replies most of the app reads nothing.
 */
export type Operation = (call: Call) => object | Reply | Promise<object | Reply>;
export type Operations = Readonly<Record<`${"GET" | "POST"} /${string}`, Operation>>;

export class Reply {
  readonly status: number;
  /** A stream is sent as it comes. */
  readonly content: string | Uint8Array | Readable;
  readonly type: string;
  readonly headers: Readonly<Record<string, string>>;

  /** What an operation gave back. */
  static of(result: object | Reply): Reply {
    return result instanceof Reply ? result : new Reply(200, result);
  }

  constructor(
    status: number,
    content: string | Uint8Array | Readable | object,
    type = "application/json",
    headers: Readonly<Record<string, string>> = {},
  ) {
    this.status = status;
    this.headers = headers;
    this.content =
      typeof content === "string" || content instanceof Uint8Array || content instanceof Readable
        ? content
        : JSON.stringify(content);
    this.type = type;
  }
}

/**
 * What the app reads of a reply, by the function of an `api.ts` that asks for it: `ReplyOf<typeof favorites>`.
 * So a misspelt field is an error here, not a missing value there.
 */
export type ReplyOf<Ask extends (...given: never[]) => Promise<unknown>> = NonNullable<
  Awaited<ReturnType<Ask>>
>;

export const isRefusal = (answer: object): boolean =>
  answer instanceof Reply ? answer.status >= 400 : "error" in answer && answer.error !== undefined;

/** For requests that make no sense; the app never sends them. */
export const badRequest = (error: string): Reply => new Reply(400, { error });
