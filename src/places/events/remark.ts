import { profileGet } from "../../account/api";
import { createIds } from "../../core/ids";
import { failed, type Reply } from "../../core/server";
import { createSubmission, type Submission } from "../../core/submission";
import { talk, talkDelete, talkPost } from "./api";

const newId = createIds();

/** What the user writes to those who come to an event. */
export const remarkOn = (eventId: string): Submission<string, object> =>
  createSubmission({
    newId,
    wordsOf: (body) => body,
    send: (body, id): Promise<Reply<object>> => talkPost(eventId, body, id),
    async withdraw(body, id) {
      // Without words nothing new comes of it: the server only tells whether it has something under that id.
      const known = await talkPost(eventId, "", id);
      if (failed(known)) return known;
      const [me, all] = await Promise.all([profileGet(), talk(eventId)]);
      if (failed(me)) return me;
      if (failed(all)) return all;
      const its = all.items?.findLast((one) => one.author.handle === me.handle && one.body === body);
      return its ? talkDelete(its.id) : {};
    },
  });
