import { KEYS, SHOW_PROMO } from "../../core/config";
import { peek } from "../../core/kept/storage";
import { sourceOf } from "../../core/kept/stored";

/** Whether the account may advertise the places on the map. */
export const isOwnerAccount = (): boolean => peek(KEYS.owner) === "1";

/** Whether ads and coupons are offered at all. */
export const promoOn = (): boolean => SHOW_PROMO || isOwnerAccount();
/** The same for screens. */
export const promo = sourceOf(KEYS.owner, promoOn);
