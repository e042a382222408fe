import { API_BASE } from "../../core/config";

/** The server names its own pictures and clips by their path alone. */
export const onServer = (address: string): string => (/^http/i.test(address) ? address : API_BASE + address);
