// The plain pages on which strangers read of a business or a person, under their own addresses.

import { Reply } from "./operation.ts";
import { accountBy, nameOf } from "./people/accounts.ts";
import { pageOf } from "./people/posts.ts";
import { readableFields } from "./people/profiles.ts";
import { businessAt, pictureAt } from "./trade/businesses.ts";
import type { World } from "./world.ts";

const SIGNS: Readonly<Record<string, string>> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;" };
/**
 * Each sign is replaced in a single pass, so the & of a new &lt; is not escaped again. Null and
 * undefined become empty text. Single quotes stay as they are, so attributes have to stand in
 * double quotes.
 */
const safe = (text: unknown): string => `${text ?? ""}`.replace(/[&<>"]/g, (sign) => SIGNS[sign] ?? sign);

/**
 * Empty lines leave no paragraph, so callers can pass fields that may be missing. Title and lines
 * are escaped here, but `rest` goes in as it is: whoever builds it must escape its parts.
 */
const page = (title: string, lines: readonly unknown[], isIndexed: boolean, rest = ""): Reply =>
  new Reply(
    200,
    `<!doctype html><meta name="viewport" content="width=device-width">
    ${isIndexed ? "" : '<meta name="robots" content="noindex,nofollow">'}
    <title>${safe(title)}</title><h1>${safe(title)}</h1>
    ${lines.flatMap((line) => (line ? `<p>${safe(line)}</p>` : [])).join("")}${rest}`,
    HTML,
  );
/**
 * May stand below `page`, which reads it only when called.
 */
const HTML = "text/html; charset=utf-8";
const hidden = (): Reply => new Reply(404, "<h1>404</h1>", HTML);

/** What only helps to choose words, or is for lists alone. */
const UNSAID = ["gender", "work_status"];
const LISTS = ["work_history", "education"];

/**
 * The values of lists are JSON text and must parse, or this throws. An entry with the id "7", the
 * texts "Cafe" and "cook" and an empty one becomes "Cafe, cook".
 */
function textsOf(key: string, value: string): string[] {
  if (UNSAID.includes(key)) return [];
  if (!LISTS.includes(key)) return [value];
  const entries = JSON.parse(value) as Record<string, string>[];
  return entries.map(({ id: _, ...texts }) => Object.values(texts).filter(Boolean).join(", "));
}

function personPage(world: World, handle: string): Reply | null {
  // The bare path "/" leaves an empty handle, which is nobody's.
  const who = handle ? accountBy(world, "handle", handle) : undefined;
  if (!who) return null;
  const { isPublic, seo } = pageOf(world, who.id);
  if (!isPublic) return hidden();
  const fields = Object.entries(readableFields(world, who, 3)).flatMap(([key, { value }]) =>
    textsOf(key, value),
  );
  // The set drops a text that several fields share.
  return page(nameOf(who), [`@${who.handle}`, who.about, ...new Set(fields)], seo);
}

const CHANNELS = [
  "phone",
  "whatsapp",
  "telegram",
  "line",
  "wechat",
  "email",
  "instagram",
  "website",
] as const;

/** Null where nobody and no business has this address. */
export function publicPage(world: World, path: string, host: string | undefined): Reply | null {
  // Businesses are asked first: where a person has the same address, the business is shown.
  const its = businessAt(world, path.slice(1));
  if (!its) return personPage(world, path.slice(1));
  // A profile that says nothing about it counts as public; for search engines, below, it takes an
  // explicit true.
  if (its.profile.isPublic === false) return hidden();
  const { businessName, businessType, description, workingHours, countryOfOperation, city, address } =
    its.profile;
  const { contacts, photos, bannerUrl, logoUrl } = its.profile;
  const lines = [
    businessType,
    description,
    workingHours,
    countryOfOperation,
    city,
    address,
    ...CHANNELS.map((channel) => contacts?.[channel]),
    ...its.vacancies.filter(({ status }) => status !== "closed").map(({ title }) => title),
  ];
  // A logo that is also among the photos appears once. The addresses are escaped here because
  // `page` does not do it for `rest`.
  const pictures = [...new Set([bannerUrl, logoUrl, ...(photos ?? [])])]
    .filter(Boolean)
    .map((url) => `<img width="240" alt="" src="${safe(pictureAt(host, url))}">`);
  return page(businessName ?? "", lines, its.profile.seoIndexable === true, pictures.join(""));
}
