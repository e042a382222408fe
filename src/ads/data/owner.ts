import { KEYS } from "../../core/config";
import { peek } from "../../core/storage";

/** Whether the account may advertise the places on the map. */
export const isOwnerAccount = (): boolean => peek(KEYS.owner) === "1";
