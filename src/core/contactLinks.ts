// Links to people and businesses, made of what somebody typed about themselves. None of them may do more than it
// says: a dialler obeys codes that begin with "*" or "#", a mail may get further addressees behind a "?".

/** A page, whatever its writer left out. Any other scheme than that of the web becomes a part of the address. */
export function webLink(text: string): string {
  const address = text.trim();
  return /^https?:\/\//i.test(address) || address === "" ? address : `https://${address}`;
}

/** The first number in a text such as "081 234 5678, evenings: 082 …"; null without any. */
export function dialLink(text: string): string | null {
  const [number] = /\+?\d[\d\s().\u2010-\u2015-]+\d/.exec(text) ?? [];
  if (!number) return null;
  const isForeign = number.startsWith("+");
  // In "+66 (0)81 …" the zero is for who calls from the same country.
  const digits = (isForeign ? number.replace("(0)", "") : number).replace(/\D/g, "");
  return `tel:${isForeign ? "+" : ""}${digits}`;
}

export const mailLink = (text: string): string => `mailto:${text.replace(/\?.*|[\s*#%]/gs, "")}`;

const OTHER_APPS = /^(?:tel:|mailto:|weixin:\/\/|wechat:\/\/)/i;

/** Tells a web page that its visitor comes from this app. */
export function applyUtm(link: string | null | undefined): string {
  const address = link?.trim() ?? "";
  if (address === "" || OTHER_APPS.test(address)) return address;
  const page = webLink(address);
  if (page.includes("utm_source=")) return page;
  return `${page}${page.includes("?") ? "&" : "?"}utm_source=Trovik&utm_medium=app`;
}
