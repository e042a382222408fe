// Where phones register for messages, and where the simulated ones fetch them.
import { signedIn } from "../accounts.ts";
import { badRequest, type Operations, type Reply } from "../operation.ts";
import { type Message, mailFor, tokensOf } from "../push.ts";
import { previewOf } from "./messages.ts";

/** So long a phone waits for the next message before it asks again. */
const WAIT_MS = 25_000;

export const push = {
  "POST /svc/push-register": signedIn(({ world, body: { token } }, { id }): { ok: true } | Reply => {
    if (typeof token !== "string" || !token) return badRequest("bad_token");
    tokensOf(world).set(token, id);
    return { ok: true };
  }),
  "POST /svc/push-unregister": signedIn(({ world, body }, { id }) => {
    const token = String(body["token"]);
    if (tokensOf(world).get(token) === id) tokensOf(world).delete(token);
    return { ok: true };
  }),
  "POST /svc/push-peek": signedIn((call, me) => ({ ok: true, ...previewOf(call, me) })),
  /** What came after the message `after`; waits while there is none. */
  "GET /dev/push/": async ({ world, rest, query }): Promise<Message[]> => {
    const mail = mailFor(world, rest);
    const news = () => mail.messages.filter(({ n }) => n > Number(query.get("after")));
    if (news().length === 0) {
      await new Promise<void>((resolve) => {
        mail.tell = resolve;
        setTimeout(resolve, WAIT_MS).unref();
      });
    }
    return news();
  },
} satisfies Operations;
