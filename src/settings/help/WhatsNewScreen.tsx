// What the latest versions brought, in the server's words.

import { failed, type Refusal } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { t } from "../../i18n/engine";
import { Card, ScreenState, Txt, useLoaded } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { version } from "../api";

interface Note {
  v?: string;
  d?: string;
  text?: string;
}

async function askNotes(): Promise<readonly Note[] | Refusal> {
  const reply = await version();
  if (failed(reply)) return reply;
  // An entry may be a bare string, which becomes the `text` of a note. One with neither `v` nor
  // `text` is dropped, even if it has a `d`; a reply without a log gives an empty list.
  return (reply.log ?? [])
    .map((entry): Note => (typeof entry === "string" ? { text: entry } : entry))
    .filter(({ v, text }) => v || text);
}

const released = createLoader({ ask: askNotes });

export function WhatsNewScreen() {
  const { value: notes, error } = useLoaded(released);
  // An error counts only while there are no notes to show; with notes at hand it is passed over.
  // An empty list is not an error and gets its own text further down.
  if (!notes && error) return <Instead text={t("whatsnew_fail")} />;
  if (!notes) return <ScreenState busy text="" />;
  if (notes.length === 0) return <Instead text={t("nothing_to_add")} />;
  return notes.map(({ v, d, text }, index) => (
    <Card key={index} testID="release-note">
      {v || d ? (
        <Txt size={FS.cap} dim>
          {[v, d].filter(Boolean).join("  ")}
        </Txt>
      ) : null}
      {text ? <Txt>{text}</Txt> : null}
    </Card>
  ));
}

const Instead = ({ text }: { text: string }) => (
  <Card testID="no-notes">
    <Txt dim>{text}</Txt>
  </Card>
);
