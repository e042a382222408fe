import { personHandoff } from "../../navigation/handoff";
import type { NavContext } from "../../navigation/NavContext";

export const HANDLE_CHARS = 64;

/** A handle as the server writes it, of whatever somebody typed. */
export const normHandle = (text = ""): string =>
  text.trim().replace(/^@/, "").toLowerCase().slice(0, HANDLE_CHARS);

/** Opens somebody's page. */
export function openPerson({ open }: Pick<NavContext, "open">, handle: string): void {
  personHandoff.set(normHandle(handle));
  open("socialperson");
}

/** What somebody is called on the screen: the name, or else the handle. */
export const nameOf = ({
  name,
  handle,
}: {
  name?: string | undefined;
  handle?: string | undefined;
}): string => name || (handle ? `@${handle}` : "");
