/*
 * Shows a sheet in which a letter about a vacancy is written and sent. The outer component turns a
 * nullable vacancy into openings and mounts a new form for each; the form reads its text from a
 * module-level store of drafts, so the text outlives the form. A failed sending is told in the
 * footer and leaves the draft alone. A successful one empties the draft and closes the sheet, but
 * only while the form that sent it is still mounted.
 */
import { SendSaid } from "../../account/signIn/SendSaid";
import { askTwice, failed } from "../../core/asking/server";
import { useSource } from "../../core/screens/useSource";
import { createAccountState } from "../../core/who/accountState";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { Btn, Card, Field, Pair, Popup, showDialog, Txt, usePress } from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";
import { handshakeRequest, type Vacancy } from "../api";
import { payText } from "../jobs/pay";
import { SheetHead } from "./SheetHead";
import { useIsThere, useOpening } from "./useOpening";

const errText = errorTexts(
  { cannot_request_self: "apply_err_self", login_required: "apply_err_login", net: "apply_err" },
  "apply_err",
);

/** By vacancy, what is written and not sent yet. It waits there, also while a guest signs in. */
const letters = createAccountState<Readonly<Record<string, string>>>({}, (guests) => guests);

interface VacancyApplySheetProps {
  /** Opens the sheet; null closes it. */
  vacancy: Vacancy | null;
  onClose: () => void;
  onSuccess?: () => void;
}

/** A job seeker writes to whoever offers a vacancy. */
export function VacancyApplySheet({ vacancy, ...rest }: VacancyApplySheetProps) {
  // `value` keeps the last vacancy after the prop turns null, so the sheet still has its content
  // while it goes away. With `count` as the key, a second opening of the same vacancy mounts a new
  // form, and the late answer of the first cannot close it.
  const { isOpen, value, count } = useOpening(vacancy);
  return value && <Application key={count} isOpen={isOpen} vacancy={value} {...rest} />;
}

interface ApplicationProps extends VacancyApplySheetProps {
  isOpen: boolean;
  vacancy: Vacancy;
}

function Application({ isOpen, vacancy, onClose, onSuccess }: ApplicationProps) {
  const c = usePalette();
  const { isBusy, said, run, hush } = usePress();
  const isThere = useIsThere();
  const { id, title, city, description, userId = "" } = vacancy;
  // A vacancy without an id keeps its draft under its title.
  const key = String(id ?? title);
  const message = useSource(letters, (all) => all[key] ?? "");
  // Copies the whole record, so the drafts for other vacancies stay. It reads the store at the
  // moment of the call, not the value drawn last, because `send` also calls it after waiting for
  // the server.
  const write = (text: string) => letters.set({ ...letters.read(), [key]: text });
  const send = () =>
    run(async () => {
      // Built once, outside the function given to `askTwice`, so that each call of that function
      // sends the same text, whatever is typed meanwhile.
      const letter = { businessUid: userId, vacancyId: id ?? null, message, role: "candidate" } as const;
      // No list tells whose letter it was. While one waits for its answer, the next takes its place.
      const reply = await askTwice(() => handshakeRequest(letter));
      if (failed(reply)) return { text: errText(reply), tone: "danger" };
      // Comes before the check below, because the letter got through even if the sheet that sent
      // it is gone.
      onSuccess?.();
      // Who has opened it again meanwhile must not send an empty letter in its place.
      if (isThere()) {
        // The field can still be edited during the sending. If "Hello" was sent and "Hello again"
        // stands there now, the two differ and the newer text stays as a draft.
        if (letters.read()[key] === message) write("");
        onClose();
        showDialog(t("apply_title"), t("apply_sent"));
      }
      return null;
    });
  return (
    <Popup
      open={isOpen}
      onClose={onClose}
      place="foot"
      label={t("apply_title")}
      header={
        <SheetHead
          icon="briefcase"
          title={t("apply_title")}
          subtitle={t("apply_subtitle")}
          onClose={onClose}
        />
      }
      footer={
        <>
          <SendSaid said={said} onSignedIn={hush} testID="apply-said" />
          <Pair endsFirst>
            <Btn block variant="ghost" title={t("ask_cancel")} onPress={onClose} />
            <Btn
              block
              variant="primary"
              title={t(isBusy ? "ask_sending" : "apply_send")}
              disabled={isBusy}
              onPress={() => void send()}
              testID="apply-send"
            />
          </Pair>
        </>
      }
      testID="apply-sheet"
    >
      <Card style={{ backgroundColor: c.card2 }}>
        <Txt weight="800">{title}</Txt>
        <Txt weight="700" color={c.accent}>{`💰 ${payText(vacancy)}`}</Txt>
        {city ? <Txt size={FS.sm} dim>{`📍 ${city}`}</Txt> : null}
        {description ? (
          <Txt size={FS.sm} numberOfLines={3}>
            {description}
          </Txt>
        ) : null}
      </Card>
      <Field
        multiline
        caption={t("apply_message")}
        placeholder={t("apply_message_ph")}
        value={message}
        onChange={write}
        maxLength={MESSAGE_CHARS}
        testID="apply-message"
      />
      <Card style={{ backgroundColor: c.card2 }}>
        <Txt size={FS.sm} weight="700">
          {t("apply_privacy_title")}
        </Txt>
        <Txt size={FS.sm} dim>
          {t("apply_privacy")}
        </Txt>
      </Card>
    </Popup>
  );
}

/**
 * Read only while drawing, when the module has already run, so it may stand below the component.
 */
const MESSAGE_CHARS = 1000;
