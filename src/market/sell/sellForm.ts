// What somebody writes to sell a thing or to change a listing. It lasts until it was sent, whatever becomes of the
// screen, and so do its photos, which go up one after another.

import { failed, type Refusal } from "../../core/asking/server";
import { mark } from "../../core/featureMarks";
import { findHere } from "../../core/here/here";
import { createLine } from "../../core/line";
import { caught } from "../../core/navlog/record";
import { createForm, type FormState } from "../../core/screens/form";
import type { Source } from "../../core/state/state";
import { createAccountState } from "../../core/who/accountState";
import { sendPhotos } from "../../photos/sendPhotos";
import type { PickedPicture } from "../../platform/gallery.types";
import { card, type MarketCategory, photoUp, update } from "../api";
import { changed } from "../changes";
import { HERE_MS, here } from "../here";
import {
  type AttrValue,
  attrName,
  bodyOf,
  check,
  type DraftPhoto,
  draftFromItem,
  EMPTY,
  isAttrName,
  type ListingDraft,
  PHOTOS_MAX,
} from "./draft";
import { createOfferSubmission } from "./offerSubmission";

export interface SellForm extends Source<FormState<ListingDraft>> {
  load(): Promise<void>;
  edit(part: Partial<ListingDraft>): void;
  setAttr(key: string, value: AttrValue): void;
  /** Another category has other fields. */
  setCategory(cat: string): void;
  /** Takes as many as there is room for. */
  addPhotos(picked: readonly PickedPicture[]): void;
  retryPhoto(key: string): void;
  removePhoto(key: string): void;
  /** It becomes the cover. */
  putFirst(key: string): void;
  /**
   * A screen shows it from now on: what was on its way for another one has to be asked for again. Gives whether
   * something got through although the user was told that it did not.
   */
  begin(): Promise<boolean>;
  /** No screen shows it any more. */
  end(): void;
  /** Gives why it failed, or the listing's id, if the server told it. */
  send(category: MarketCategory | null): Promise<Refusal | { error?: undefined; id: string | undefined }>;
}

/** Several at once would share a weak line until none gets through in time. */
const oneByOne = createLine();

const idsOf = (photos: readonly DraftPhoto[]): ReadonlySet<string | null> =>
  new Set(photos.map(({ id }) => id));

/** The photos as this phone has them, with what another one added or removed since it first touched them. */
function joined(
  mine: readonly DraftPhoto[],
  before: readonly DraftPhoto[],
  now: readonly DraftPhoto[],
): readonly DraftPhoto[] {
  const [known, there] = [idsOf(before), idsOf(now)];
  const kept = mine.filter(({ id }) => !known.has(id) || there.has(id));
  return [...kept, ...now.filter(({ id }) => !known.has(id))].slice(0, PHOTOS_MAX);
}

/** `id`: of the listing that is changed; null for a new one. */
function createSellForm(id: string | null): SellForm {
  let category: MarketCategory | null = null;
  /** The server's photos: now, and when the user first touched them. */
  let photosThere: readonly DraftPhoto[] = [];
  let photosBefore: readonly DraftPhoto[] | null = null;
  let createdId: string | undefined;
  const offer = createOfferSubmission();
  /** But for the place, which follows the seller. */
  const held = (): string => JSON.stringify({ ...draft(), at: null });
  let sent = "";

  const form = createForm<ListingDraft>({
    empty: EMPTY,
    async load() {
      if (id === null) return EMPTY;
      const reply = await card(id, true);
      if (failed(reply)) return reply;
      const draft = draftFromItem(reply.item);
      photosThere = draft.photos;
      return draft;
    },
    async save(_, all) {
      if (!category) return { error: "bad_category" };
      const photos = joined(all.photos, photosBefore ?? photosThere, photosThere);
      const body = bodyOf({ ...all, photos }, category);
      if (id === null) {
        const reply = await offer.send({ cat: category.key, ...body });
        if (failed(reply)) return reply;
        createdId = reply.id;
      } else {
        const reply = await update(id, body);
        if (failed(reply)) return reply;
      }
      photosBefore = null;
      return { photos };
    },
  });

  const draft = (): ListingDraft => form.read().values;
  function setPhotos(photos: readonly DraftPhoto[]): void {
    photosBefore ??= photosThere;
    form.edit({ photos });
  }
  const photoOf = (key: string): DraftPhoto | undefined => draft().photos.find((photo) => photo.key === key);
  const setPhoto = (key: string, part: Partial<DraftPhoto>): void =>
    setPhotos(draft().photos.map((photo) => (photo.key === key ? { ...photo, ...part } : photo)));

  async function upload(key: string, picture: PickedPicture): Promise<void> {
    // Removed meanwhile, or left behind by its screen.
    if (photoOf(key)?.state !== "up") return;
    const [reply] = await sendPhotos([picture], {
      async upload({ jpeg, w, h }, { shotAt, cam }) {
        const sent = await photoUp(jpeg, w, h, shotAt, cam);
        if (failed(sent)) return sent;
        return sent.id ? { id: sent.id, w, h } : { error: "bad_json" };
      },
    });
    const photo = photoOf(key);
    if (!reply || !photo || photo.id) return;
    if (!failed(reply)) setPhoto(key, { ...reply, state: "ok", problem: null });
    else if (photo.state === "up") setPhoto(key, { state: "err", problem: reply });
  }
  const uploadInTurn = (key: string, picture: PickedPicture): void =>
    void oneByOne(() => upload(key, picture)).catch(caught("sellForm.upload"));

  function leavePhotos(): void {
    const { photos } = draft();
    if (photos.some(({ state }) => state === "up"))
      setPhotos(photos.map((photo) => (photo.state === "up" ? { ...photo, state: "err" } : photo)));
  }

  /** Somebody may have begun it 80 km back. */
  async function placeHere(): Promise<void> {
    if (draft().at?.isPicked) return;
    const at = here();
    form.edit({ at: at && { ...at, text: "", isPicked: false } });
    if (at) return;
    const known = await findHere("sellForm.lastKnown", HERE_MS, "balanced");
    if (known && !draft().at)
      form.edit({ at: { lat: known.lat, lon: known.lon, text: "", isPicked: false } });
  }

  const its: SellForm = {
    read: form.read,
    onChange: form.onChange,
    load: form.load,
    edit: form.edit,
    setAttr: (key, value) => form.edit({ [attrName(key)]: value }),
    setCategory(cat) {
      form.undo(...Object.keys(draft()).filter(isAttrName), "cond");
      form.edit({ cat });
    },
    addPhotos(picked) {
      const { photos } = draft();
      const taken = picked.slice(0, PHOTOS_MAX - photos.length);
      const begun = taken.map(
        ({ uri, width: w, height: h }, index): DraftPhoto => ({
          key: `l${Date.now().toString(36)}${index}`,
          uri,
          id: null,
          w,
          h,
          state: "up",
        }),
      );
      setPhotos([...photos, ...begun]);
      for (const [index, { key }] of begun.entries()) {
        const picture = taken[index];
        if (picture) uploadInTurn(key, picture);
      }
    },
    retryPhoto(key) {
      const photo = photoOf(key);
      if (photo?.state !== "err") return;
      setPhoto(key, { state: "up", problem: null });
      uploadInTurn(key, { uri: photo.uri, width: photo.w, height: photo.h });
    },
    removePhoto: (key) => setPhotos(draft().photos.filter((photo) => photo.key !== key)),
    putFirst(key) {
      const first = photoOf(key);
      if (first) setPhotos([first, ...draft().photos.filter((photo) => photo !== first)]);
    },
    async begin() {
      if (id !== null) return false;
      leavePhotos();
      void placeHere();
      if (!(await offer.begin())) return false;
      // What was refused meanwhile ends first.
      await form.load();
      form.hush();
      if (held() === sent) {
        form.undo();
        photosBefore = null;
        void placeHere();
      }
      changed();
      return true;
    },
    end() {
      if (id !== null) leavePhotos();
    },
    async send(chosen) {
      const problem = check(draft(), chosen);
      if (problem) return problem;
      category = chosen;
      sent = held();
      keep(id, its);
      const refusal = await form.save();
      if (refusal) return refusal;
      keep(id, null);
      if (id === null) mark("market_create");
      changed();
      return { id: createdId };
    },
  };
  return its;
}

/** By listing: the new one that somebody has begun, and changes that are on their way or were refused. */
const unsent = createAccountState<ReadonlyMap<string | null, SellForm | null>>(new Map());
const keep = (id: string | null, form: SellForm | null): void =>
  unsent.set(new Map(unsent.read()).set(id, form));

export function sellFormFor(id: string | null): SellForm {
  const form = unsent.read().get(id) ?? createSellForm(id);
  if (id === null) keep(id, form);
  return form;
}
