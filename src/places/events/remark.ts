// What the user writes to those who come to an event. It waits there, whatever else they look at meanwhile.
import { profileGet } from "../../account/api";
import { perAccount } from "../../core/accountState";
import { createIds } from "../../core/ids";
import { isBlank } from "../../core/isBlank";
import { saidBefore } from "../../core/saidBefore";
import { failed } from "../../core/server";
import { createSubmission } from "../../core/submission";
import { createWriting } from "../../core/writing";
import { type TalkItem, talk, talkDelete, talkPost } from "./api";

const newId = createIds();

export const remarkOn = perAccount((eventId: string) => {
  const submission = createSubmission<string, object, { one: TalkItem; isAnswered: boolean }>({
    newId,
    wordsOf: (body) => body,
    send: (body, id) => talkPost(eventId, body, id),
    async find(body, sinceMs) {
      const [me, all] = await Promise.all([profileGet(), talk(eventId)]);
      if (failed(me)) return me;
      if (failed(all)) return all;
      return saidBefore(all.items ?? [], ({ author }) => author.handle === me.handle, body, sinceMs);
    },
    change: () => ({}),
    remove: async ({ one, isAnswered }) => (isAnswered ? {} : talkDelete(one.id)),
  });
  return createWriting("", submission, { isEmpty: isBlank });
});
