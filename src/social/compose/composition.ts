// The post that somebody is writing. It lasts until it is published, whatever becomes of the screen: closed in the
// middle, opened again, hidden by another one, or behind a sign-in that ran out.
import { signedInBy } from "../../account/me";
import { failed, isAnswer } from "../../core/asking/server";
import { EVERYBODY } from "../../core/audience";
import { mark } from "../../core/featureMarks";
import { isBlank } from "../../core/isBlank";
import { createListeners } from "../../core/state/listeners";
import { createState, type Source, setFields } from "../../core/state/state";
import { perAccount, sameAccount } from "../../core/who/accountState";
import { sendPhotos } from "../../photos/sendPhotos";
import type { PickedPicture } from "../../platform/gallery.types";
import { type PostCreate, photoUp, type Visibility } from "../feed/api";
import { changed } from "../feed/changes";
import { bodyOf } from "./body";
import { keepVisibility, lastVisibility } from "./lastVisibility";
import { createPostSubmission } from "./postSubmission";
import { askForSearch } from "./searchQuestion";
import type { Clip } from "./socialVideo";
import * as socialVideo from "./socialVideo";

export type Author = "user" | "biz";

export interface Attachment {
  kind: "photo" | "clip";
  /** Where it lies on the phone. */
  uri: string;
  /** "up" to the server, "wait" until it is prepared there. */
  phase: "up" | "wait" | "ready" | "fail";
  /** Of the upload, 0 to 1. */
  share: number;
  /** The server's, once it has it. */
  id: string | null;
}

export interface PostPlace {
  name: string;
  lat: number;
  lon: number;
}

export interface Problem {
  /** The server's reason, or the composer's own. */
  error: string;
  /** The post was not sent, but may be at the next try. */
  isKept?: boolean;
}

export interface Draft {
  text: string;
  /** Null until the draft is touched: then it is for whom the last post was. */
  vis: Visibility | null;
  author: Author;
  attachment: Attachment | null;
  place: PostPlace | null;
  isSending: boolean;
  problem: Problem | null;
}

export interface Composition extends Source<Draft> {
  /**
   * The screen opens. What was not published is there again; where there is nothing, nothing is left of the last time.
   * Gives whether something was published although the user was told that it was not.
   */
  begin(): Promise<boolean>;
  edit(part: Partial<Pick<Draft, "text" | "vis" | "author" | "place">>): void;
  attachPhoto(photo: PickedPicture): void;
  attachClip(clip: Clip): void;
  /** For a photo or clip that did not get through. */
  retryUpload(): void;
  detach(): void;
  /** `bizSlug`: of the user's business, whoever the author is. */
  publish(bizSlug?: string): Promise<void>;
  /** Told when it is out; gives the function that ends it. */
  onPublished(listener: () => void): () => void;
}

/** Something that could be published. */
export const hasContent = ({ text, place, attachment }: Draft): boolean =>
  !isBlank(text) || place !== null || Boolean(attachment?.id);

const isEmpty = ({ text, place, attachment }: Draft): boolean => isBlank(text) && !place && !attachment;

const emptyFor = (author: Author): Draft => ({
  text: "",
  vis: null,
  author,
  attachment: null,
  place: null,
  isSending: false,
  problem: null,
});

/** What is too heavy or too long stays so, and where there are too many photos one has to go. */
const HOPELESS = ["too_big", "quota", "video_long"];

/** Why it cannot be sent as it is. */
function obstacleIn(draft: Draft): Problem | null {
  const { attachment } = draft;
  if (!hasContent(draft)) return { error: "empty" };
  if (!attachment || attachment.id) return null;
  const isClip = attachment.kind === "clip";
  if (attachment.phase === "fail") return { error: isClip ? "upload_failed" : "store_failed" };
  return { error: isClip ? "clip_on_its_way" : "photo_on_its_way" };
}

function createComposition(author: Author): Composition {
  const state = createState(emptyFor(author));
  const isMine = sameAccount();
  const submission = createPostSubmission();
  const published = createListeners();
  /** Sends the attachment once more. */
  let again = () => {};
  let onItsWay: socialVideo.ClipOnItsWay | null = null;

  function touch(part: Partial<Draft>): void {
    const { vis } = state.read();
    setFields(state, { vis: vis ?? lastVisibility.read(), ...part });
    if (!isEmpty(state.read())) return;
    // Whoever leaves nothing of it wants it nowhere.
    setFields(state, { problem: null });
    void submission.drop();
  }

  /** What an upload reports counts only as long as its attachment is there. */
  function attach(attachment: Attachment | null): (news: Partial<Attachment>) => boolean {
    onItsWay?.cancel();
    onItsWay = null;
    touch({ attachment, problem: null });
    let its = attachment;
    return (news) => {
      if (!its || state.read().attachment !== its || !isMine()) return false;
      its = { ...its, ...news };
      // Nobody waits for it any more.
      setFields(state, { attachment: its, ...(news.id && { problem: null }) });
      return true;
    };
  }

  const begun = (kind: Attachment["kind"], uri: string): Attachment => ({
    kind,
    uri,
    phase: "up",
    share: 0,
    id: null,
  });

  /** Says why, unless all there is to do is to sign in again: then the screen says that. */
  function refuse(problem: Problem): void {
    setFields(state, { problem: signedInBy.read() === null ? null : problem });
  }

  /** A clip that was filmed here is the only copy, and a photo was framed with care: they stay. */
  function giveUp(report: ReturnType<typeof attach>, error: string): void {
    if (!report({ phase: "fail" })) return;
    if (HOPELESS.includes(error)) attach(null);
    refuse({ error });
  }

  async function sendPhoto(photo: PickedPicture): Promise<void> {
    again = () => void sendPhoto(photo);
    const report = attach(begun("photo", photo.uri));
    const [reply] = await sendPhotos([photo], { upload: ({ jpeg, w, h }) => photoUp(jpeg, w, h) });
    if (reply && !failed(reply)) report({ phase: "ready", id: reply.id });
    else giveUp(report, reply?.error ?? "too_big");
  }

  async function sendClip(clip: Clip): Promise<void> {
    again = () => void sendClip(clip);
    const report = attach(begun("clip", clip.uri));
    const way = socialVideo.upload(clip, (progress) => {
      if (!report(progress)) way.cancel();
    });
    onItsWay = way;
    const reply = await way.result;
    if (reply.error === undefined) report({ id: reply.id, phase: reply.isReady ? "ready" : "wait" });
    else giveUp(report, reply.error);
  }

  function postOf({ text, place, vis, author, attachment }: Draft): PostCreate {
    const ids = attachment?.id ? [attachment.id] : undefined;
    return {
      body: bodyOf(text, place?.name),
      vis: vis ?? lastVisibility.read(),
      author_type: author,
      photos: attachment?.kind === "photo" ? ids : undefined,
      videos: attachment?.kind === "clip" ? ids : undefined,
    };
  }

  async function publish(bizSlug?: string): Promise<void> {
    const draft = state.read();
    if (draft.isSending) return;
    const obstacle = obstacleIn(draft);
    setFields(state, { problem: obstacle });
    if (obstacle) return;
    const post = postOf(draft);
    setFields(state, { isSending: true });
    const reply = await submission.send({ ...post, biz_slug: bizSlug });
    if (!isMine()) return;
    if (failed(reply)) {
      const { attachment } = draft;
      // The server let it go, perhaps with an earlier post: it can go up again.
      if (reply.error === "store_failed" && attachment)
        setFields(state, { attachment: { ...attachment, phase: "fail", id: null } });
      // If it is out all the same, the feed tells.
      if (!isAnswer(reply)) changed();
      refuse({ error: reply.error, isKept: !isAnswer(reply) });
      setFields(state, { isSending: false });
      return;
    }
    mark("post_create");
    void keepVisibility(post.vis);
    state.set(emptyFor(draft.author));
    changed();
    published.tell();
    if (post.vis === EVERYBODY) await askForSearch(reply.reach);
  }

  return {
    read: state.read,
    onChange: state.onChange,
    edit: touch,
    attachPhoto: (photo) => void sendPhoto(photo),
    attachClip: (clip) => void sendClip(clip),
    retryUpload() {
      if (state.read().attachment?.phase === "fail") again();
    },
    detach: () => void attach(null),
    publish,
    onPublished: published.add,
    async begin() {
      if (isEmpty(state.read()) && !state.read().isSending) state.set(emptyFor(author));
      const sent = await submission.begin();
      if (!sent || !isMine()) return false;
      const { biz_slug: _, ...post } = sent;
      if (JSON.stringify(postOf(state.read())) === JSON.stringify(post)) state.set(emptyFor(author));
      changed();
      return true;
    },
  };
}

/** One for each place where writing begins, so that no private words end up under a business's name. */
export const compositionOf = perAccount(createComposition);
