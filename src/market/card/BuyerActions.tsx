/*
 * Shows who sells a listing and lets somebody else write to them, save the listing or report it.
 * Saving and reporting both pass through send, which lets only signed-in users reach the server
 * and turns the outcome into a message under the buttons. Whether the listing is saved is not kept
 * here: it is read from the shared saved list, which is updated after each accepted change.
 */
import { useState } from "react";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { refusalUnless } from "../../core/screens/loaded";
import { signedIn } from "../../core/who/account";
import { t } from "../../i18n/engine";
import { personHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { DmWriteButton } from "../../social/messages/DmWriteButton";
import { Btn, Card, Chips, Heading, InSight, Pair, type Said, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { fav, type Listing, type ListingItem, REPORT_REASONS, type ReportReason, report } from "../api";
import * as changes from "../changes";
import { isOnSale, noteSaved, saved } from "../lists";
import { errText } from "../terms";

/**
 * Turns a failed reply into the message that usePress keeps and SendSaid shows.
 */
const refused = (reply: Parameters<typeof errText>[0]): Said => ({ text: errText(reply), tone: "danger" });

/** Who sells it, and what somebody else can do about it. */
export function BuyerActions({ listing }: { listing: Listing }) {
  const { id, title, lat = null, lon = null } = listing;
  // Takes the list as an argument, so the same test serves the list as drawn and the one that
  // refusalUnless looks at afterwards.
  const isSavedIn = ({ items }: { items: readonly ListingItem[] }) => items.some((item) => item.id === id);
  const { value } = useLoaded(saved, { changes });
  // While the saved list is not loaded the listing counts as not saved.
  const isSaved = value !== null && isSavedIn(value);
  const { isBusy, said, run, hush } = usePress(isSaved);
  const [isReporting, setReporting] = useState(false);

  /** Guests are told why not. */
  const send = (work: () => Promise<Said | null>) =>
    run(async () => (signedIn.read() ? work() : refused({ error: "login_required" })));
  // Works throughout with isSaved from the drawing in which the button was pressed, so "changed"
  // means different from what the user saw.
  const toggleFav = () =>
    send(async () => {
      const reply = await fav(id, !isSaved);
      // The test given here holds once the saved list shows the opposite of what was drawn, that
      // is, when the wish has come true whatever the reply said.
      const refusal = await refusalUnless(reply, saved, (now) => isSavedIn(now) !== isSaved);
      // The server's own answer about the new state wins; the expected one is used only if the
      // reply does not tell.
      if (!failed(reply)) noteSaved(listing, reply.fav ?? !isSaved);
      // Told after a failed reply as well, since the change may have been made all the same.
      changes.changed();
      return refusal && refused(refusal);
    });
  // The reasons close whether the report was taken or refused, and the answer appears below. A
  // second report of the same listing is no failure, it just gets another text.
  const sendReport = (reason: ReportReason) =>
    send(async () => {
      const reply = await report(id, reason);
      setReporting(false);
      if (failed(reply)) return refused(reply);
      return { text: t(reply.again ? "mk_report_again" : "mk_report_ok") };
    });
  // Hushes the earlier answer first, so it does not stand beside newly opened reasons.
  const openReport = () => {
    hush();
    setReporting(!isReporting);
  };
  return (
    <>
      <Seller listing={listing} />
      {isOnSale(listing) && (
        <DmWriteButton
          block
          ctxKind="listing"
          ctxId={id}
          title={title}
          lat={lat}
          lon={lon}
          label={t("mk_write_seller")}
          testID="listing-write"
        />
      )}
      {isReporting && (
        <InSight when>
          <Card>
            <Heading title={t("mk_report_why")} />
            <Chips
              items={REPORT_REASONS.map((key) => ({ key, label: t(`mk_rr_${key}`) }))}
              disabled={isBusy}
              onChange={(reason) => void sendReport(reason)}
              testID="listing-report"
            />
          </Card>
        </InSight>
      )}
      <SendSaid said={said} onSignedIn={hush} testID="listing-said" />
      <Pair>
        <Btn
          // The second of two quick touches must not take it back.
          key={`saved ${isSaved}`}
          block
          icon="star"
          variant={isSaved ? "primary" : "soft"}
          title={t(isSaved ? "mk_fav_on" : "mk_fav")}
          disabled={isBusy}
          onPress={() => void toggleFav()}
          testID="listing-fav"
        />
        <Btn
          block
          icon="flag"
          variant="ghost"
          title={t("mk_report")}
          disabled={isBusy}
          onPress={openReport}
          testID="listing-report"
        />
      </Pair>
    </>
  );
}

function Seller({ listing: { seller } }: { listing: Listing }) {
  const nav = useNav();
  const { name, handle } = seller ?? {};
  // Without a handle there is no profile to open, so the seller counts as hidden even if a name
  // came along. A missing seller ends here too, through the empty object above.
  if (!handle) {
    return (
      <Txt size={FS.sm} dim>
        {t("mk_seller_hidden")}
      </Txt>
    );
  }
  // The handle is handed over before the screen opens, since the screen is opened by name alone.
  const openPerson = () => {
    personHandoff.set(handle);
    nav.open("socialperson");
  };
  return (
    <Card>
      <Heading title={t("mk_seller")} />
      <Btn
        icon="user"
        title={[name, `@${handle}`].filter(Boolean).join(" ")}
        onPress={openPerson}
        testID="listing-seller"
      />
    </Card>
  );
}
