/*
 * Holds three small cards that lead from the profile to other screens: the user's business, the
 * till for a cashier and the list of blocked users. Each reads its own source and opens its screen
 * through the navigation. The business card is always drawn, with an invitation when there is no
 * business yet, while the other two vanish for those they do not concern.
 */
import { access } from "../../ads/till/access";
import { workplaceText } from "../../ads/till/workplace";
import { businessForm } from "../../business/data/businessForm";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { publicUrl } from "../../sharing/links";
import { Btn, Card, Heading, MenuCard, MenuItem, Txt, useLoaded } from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";

/** The user's own business on one look, and the way to it. */
export function MyBusinessCard() {
  const c = usePalette();
  const { open } = useNav();
  const { values } = useLoaded(businessForm, { eachOpening: true });
  const { exists, businessName, businessType, city, address, slug, isPublic } = values;
  // Leaves out an empty city or address, so no stray comma remains.
  const where = [city, address].filter(Boolean).join(", ");
  // A business counts as there only once it has a name or a type. One with just an address still
  // gets the invitation and the create button. The result may be a string, so use it only as a
  // condition.
  const isThere = exists && (businessName || businessType);
  // The public address needs both `isPublic` and a slug, while the note about being hidden depends
  // on `isPublic` alone. A public business without a slug therefore shows neither.
  return (
    <Card testID="my-business">
      <Heading icon="briefcase" title={t("biz_title")} />
      {isThere ? (
        <>
          {businessName ? <Txt weight="700">{businessName}</Txt> : null}
          {businessType ? <Txt color={c.accent}>{businessType}</Txt> : null}
          {where ? <Txt dim>{where}</Txt> : null}
          {isPublic && slug ? (
            <Txt size={FS.sm} color={c.accent} numberOfLines={1}>
              {publicUrl(slug)}
            </Txt>
          ) : null}
          {!isPublic && (
            <Txt size={FS.sm} dim>
              {t("biz_hidden")}
            </Txt>
          )}
        </>
      ) : (
        <Txt dim>{t("biz_card_promo_hint")}</Txt>
      )}
      <Btn
        block
        variant={isThere ? "soft" : "primary"}
        title={t(isThere ? "biz_card_edit" : "biz_card_create")}
        onPress={() => open("businessbox")}
        testID="my-business-open"
      />
    </Card>
  );
}

/** For who works at a merchant's till. */
export function CashierCard() {
  const { open } = useNav();
  // This source gives a single `value`, not a form's `values`, and it may be absent.
  const { value: me } = useLoaded(access, { eachOpening: true });
  // Covers both no answer and an answer for somebody who is not a cashier, so the card does not
  // flash up before the role is known.
  if (!me?.cashier) return null;
  return (
    <Card testID="prof-cashier">
      <Heading icon="wallet" title={t("cash_title")} />
      <Txt>{workplaceText(me)}</Txt>
      <Btn
        block
        variant="primary"
        title={t("cash_open")}
        onPress={() => open("cashier")}
        testID="prof-cashier-open"
      />
    </Card>
  );
}

export function BlockedCard() {
  const { open } = useNav();
  // The hook may stand in this condition because it runs on every render and nothing returns
  // before it. A hook added later must go above this line.
  if (!useSource(signedIn)) return null;
  return (
    <MenuCard>
      <MenuItem
        icon="shield"
        title={t("sf_blocked_title")}
        note={t("sf_blocked_note")}
        onPress={() => open("socialblocked")}
        last
        testID="prof-blocked"
      />
    </MenuCard>
  );
}
