/*
 * Takes the user from opening the sell screen to a sent listing. The outer component owns the
 * form, the next one waits for the right to sell, the categories and the form's own load, and the
 * last one draws the fields and sends. An error shows in place of the form while something needed
 * has not come, and a user without the right gets the gate. After sending, the screen closes and a
 * new listing opens, unless the user has moved on; then the form is replaced by a fresh one.
 */
import { useEffect, useState } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { signedInBy } from "../../account/me";
import { SignInState } from "../../account/signIn/SignInState";
import { isAnswer, type Refusal } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { sellHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import {
  Btn,
  Card,
  Heading,
  type Said,
  ScreenState,
  StatusLine,
  Txt,
  useBegin,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { SP } from "../../ui/theme";
import { type MarketCategory, right } from "../api";
import { categories, catOf } from "../categories";
import { openListing } from "../open";
import { errText } from "../terms";
import { CategoryCard } from "./CategoryCard";
import { ContentCards } from "./ContentCards";
import { PhotosCard, problemText } from "./PhotosCard";
import { type SellForm, sellFormFor } from "./sellForm";

/** Where somebody puts a thing up for sale or rent, or changes a listing of theirs. */
export function MarketSell() {
  // An id means changing that listing; null means a new one. The difference reaches down to the
  // button's title and to whether the category can be chosen.
  const id = useHandoff(sellHandoff);
  // It outlasts a sign-in that ran out: who comes back finds what they wrote.
  const [form, setForm] = useState(() => sellFormFor(id));
  return useSource(signedInBy) === null ? (
    <SignInState text={t("mk_err_login")} />
  ) : (
    <Seller id={id} form={form} onLeft={() => setForm(sellFormFor(id))} />
  );
}

/**
 * Made once for the module, since a loader made during render would start empty each time.
 */
const sellRight = createLoader({ ask: right });
const EACH_OPENING = { eachOpening: true };

interface SellerProps {
  id: string | null;
  form: SellForm;
  /** It was sent while the user was elsewhere. */
  onLeft: () => void;
}

function Seller({ id, form, onLeft }: SellerProps) {
  const begun = useBegin(form);
  // The effect does nothing at the start: form.end is its cleanup, run when the form is replaced
  // or the screen goes. It is passed without its object, so it has to work without `this`.
  useEffect(() => form.end, [form]);
  const may = useLoaded(sellRight, EACH_OPENING);
  const known = useLoaded(categories, EACH_OPENING);
  const { isLoaded, error } = useLoaded(form);

  // The form tells its loading by a flag, so it is put into the shape of the other two: not loaded
  // counts as a null value.
  const loads = [may, known, { value: isLoaded || null, error }];
  // Loads that already have a value are left out, so a failed reload does not take away a form
  // somebody is filling in.
  const missing = loads.filter(({ value }) => value === null);
  // The first error in the order of loads is the one told. If the right to sell and the categories
  // both failed, it is that of the right.
  const failure = missing.find((load) => load.error)?.error;
  if (failure?.error === "login_required") return <SignInState text={t("mk_err_login")} />;
  if (failure) {
    // Asks for all three again, whichever of them failed.
    const retry = () => {
      void sellRight.load();
      void categories.load();
      void form.load();
    };
    return <ScreenState text={errText(failure)} onRetry={retry} testID="sell-error" />;
  }
  // The first test is there for the type: a null value is among the missing already, but
  // TypeScript can't tell that from the length.
  if (!may.value || missing.length > 0) return <ScreenState busy />;
  if (!may.value.allowed) return <Gate {...may.value} />;
  return (
    <SellFields id={id} form={form} categories={known.value?.items ?? []} begun={begun} onLeft={onLeft} />
  );
}

/** Who may not sell yet is told what is missing. */
function Gate({ real, blocked, left, need }: Partial<Awaited<ReturnType<typeof right>>>) {
  // Tested first, since an account that is not `real` has to sign in before a block or a distance
  // means anything to it.
  if (!real) return <SignInState text={t("mk_err_login")} />;
  return (
    <Card testID="sell-gate">
      <Heading title={t("mk_right_title")} icon="route" />
      <Txt>{blocked ? t("mk_err_right") : t("mk_right_km", { n: left, need })}</Txt>
    </Card>
  );
}

interface SellFieldsProps extends SellerProps {
  categories: readonly MarketCategory[];
  /** What became of the one before. */
  begun: Said | null;
}

function SellFields({ id, form, categories, begun, onLeft }: SellFieldsProps) {
  const nav = useNav();
  const picking = usePress();
  const sending = usePress();
  const { values, isSaving, saveError } = useSource(form);
  // Null until a category is chosen, or when its key is not in the list. Then neither the content
  // cards nor the send button are drawn.
  const category = catOf(categories, values.cat);
  const isNew = id === null;

  // The second line is added for a new listing when the refusal was no answer from the server. A
  // refusal that the server did answer with gives one line, and so does any for an existing
  // listing.
  const refusedText = (refusal: Refusal): string =>
    [errText(refusal), isNew && !isAnswer(refusal) && t("mk_draft_kept")].filter(Boolean).join("\n");
  const send = () => {
    picking.hush();
    // What is typed from now on would not be sent, and would go with the screen.
    Keyboard.dismiss();
    return sending.run(async () => {
      // Taken before the wait, so that the check afterwards can tell whether the user went
      // elsewhere in the meantime.
      const isStill = nav.unmoved();
      const reply = await form.send(category);
      if (reply.error !== undefined) return { text: refusedText(reply), tone: "danger" };
      // Closing or opening now would disturb the screen the user has gone to, so the sent form is
      // merely exchanged for a new one.
      if (!isStill()) {
        onLeft();
        return null;
      }
      // The sell screen closes before the card opens; the other way round, close could hit the
      // card. A changed listing just closes. The new id comes from the reply, as there was none
      // before.
      nav.close();
      if (isNew && reply.id) openListing(nav, { id: reply.id, title: values.title.trim() });
      return null;
    });
  };
  // It may have been refused for another screen.
  const problem = problemText(values.photos) ?? (saveError && refusedText(saveError));
  // The latest press speaks first: sending, then picking photos. Without either, a failed photo
  // comes before a failed save, and if nothing is wrong the text is null.
  const said = sending.said ?? picking.said ?? { text: problem, tone: "danger" as const };
  return (
    <>
      <StatusLine {...(sending.said ? null : begun)} testID="sell-begun" />
      <View style={[styles.fields, isSaving && styles.sending]}>
        <PhotosCard form={form} photos={values.photos} press={picking} />
        <CategoryCard
          categories={categories}
          value={values.cat}
          onChange={isNew ? form.setCategory : undefined}
        />
        {category && <ContentCards form={form} draft={values} category={category} isNew={isNew} />}
      </View>
      <StatusLine {...said} testID="sell-said" />
      {category && (
        <Btn
          lg
          block
          variant="primary"
          title={t(isSaving ? "mk_sending" : isNew ? "mk_publish" : "mk_save")}
          disabled={isSaving}
          onPress={() => void send()}
          testID="sell-send"
        />
      )}
    </>
  );
}

/**
 * While the form is saving, pointerEvents keeps taps off the fields, for the same reason that the
 * keyboard is put away: a change made then would not be in what was sent.
 */
const styles = StyleSheet.create({
  fields: { gap: SP.s3 },
  sending: { opacity: 0.6, pointerEvents: "none" },
});
