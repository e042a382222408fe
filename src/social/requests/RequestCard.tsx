/*
 * Draws one contact request as a card, for its receiver as well as its sender. The direction and
 * whether the request is an application decide which name is shown. The status matters for
 * outgoing requests only, while incoming ones carry one fixed text.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { Handshake } from "../../business/api";
import { entryOf } from "../../core/checked";
import { timeOrDayText } from "../../i18n/dates";
import { type TextKey, t } from "../../i18n/engine";
import { Card, Pair, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { isApplication } from "./contactRequests";

/**
 * A status that is not listed here, a missing one included, shows as pending.
 */
const OUTCOMES: Readonly<Record<string, TextKey>> = {
  accepted: "hs_out_accepted",
  rejected: "hs_out_rejected",
};

/**
 * Names the other side, falling back to a general word for their part when no name is there. Empty
 * names fall through too, because `||` is used.
 */
function nameOf(request: Handshake, isIncoming: boolean): string {
  const { candidateInfo, senderInfo, requesterName, businessInfo, status } = request;
  if (isIncoming) {
    if (isApplication(request)) return candidateInfo?.displayName || t("hs_who_candidate");
    return senderInfo?.name || requesterName || businessInfo?.businessName || t("hs_who_client");
  }
  if (isApplication(request)) return businessInfo?.businessName || t("hs_who_client");
  // The candidate's name appears only after acceptance. Before that, the sender sees the general
  // word even if the request already carries the name.
  return (status === "accepted" && candidateInfo?.displayName) || t("hs_who_specialist");
}

/** A contact request on one look: from or to whom, what for, and how it stands. */
export function RequestCard({
  request,
  isIncoming,
  children,
}: {
  request: Handshake;
  isIncoming: boolean;
  /** Its buttons. */
  children?: ReactNode;
}) {
  const c = usePalette();
  const { id, status = "", vacancyInfo, message, updatedAt, createdAt } = request;
  // Marks an accepted outgoing request, whose status line gets the accent colour instead of being
  // dimmed.
  const isOpen = !isIncoming && status === "accepted";
  return (
    <Card testID={`hs-${id}`}>
      <View style={styles.head}>
        <Txt weight="700" numberOfLines={1} style={styles.name}>
          {nameOf(request, isIncoming)}
        </Txt>
        <Txt size={FS.sm} dim>
          {timeOrDayText(updatedAt ?? createdAt, Date.now())}
        </Txt>
      </View>
      {vacancyInfo?.title ? (
        <Txt dim numberOfLines={1}>
          {vacancyInfo.title}
        </Txt>
      ) : null}
      {isIncoming && message ? <Txt numberOfLines={3}>{message}</Txt> : null}
      <Txt size={FS.sm} weight="600" dim={!isOpen} color={isOpen ? c.accent : undefined}>
        {t(isIncoming ? "hs_in_wait" : (entryOf(OUTCOMES, status) ?? "hs_out_pending"))}
      </Txt>
      {children && <Pair>{children}</Pair>}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  name: { flex: 1 },
});
