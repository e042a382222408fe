// What the user writes to those who come to an event. It waits there, whatever else they look at meanwhile.
import { profileGet } from "../../account/api";
import { saidBefore } from "../../core/asking/saidBefore";
import { failed } from "../../core/asking/server";
import { createSubmission } from "../../core/asking/submission";
import { createIds } from "../../core/ids";
import { isBlank } from "../../core/isBlank";
import { createWriting } from "../../core/screens/writing";
import { perAccount } from "../../core/who/accountState";
import { type TalkItem, talk, talkDelete, talkPost } from "./api";

const newId = createIds();

export const remarkOn = perAccount((eventId: string) => {
  const submission = createSubmission<string, object, { one: TalkItem; isAnswered: boolean }>({
    isWords: true,
    newId,
    // The same words at another event are another remark.
    wordsOf: (body) => `${eventId} ${body}`,
    send: (body, id, as) => talkPost(eventId, body, id, as),
    async find(body, isThen) {
      const [me, all] = await Promise.all([profileGet(), talk(eventId)]);
      if (failed(me)) return me;
      if (failed(all)) return all;
      return saidBefore(all.items ?? [], ({ author }) => author.handle === me.handle, body, isThen);
    },
    change: () => ({}),
    remove: async ({ one, isAnswered }) => (isAnswered ? {} : talkDelete(one.id)),
  });
  return createWriting("", submission, { isEmpty: isBlank });
});
