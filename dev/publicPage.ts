// The plain pages on which strangers read of a business or a person, under their own addresses.
import { accountBy, nameOf } from "./accounts.ts";
import { businessAt, pictureAt } from "./businesses.ts";
import { Reply } from "./operation.ts";
import { pageOf } from "./posts.ts";
import { readableFields } from "./profiles.ts";
import type { World } from "./world.ts";

const SIGNS: Readonly<Record<string, string>> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;" };
const safe = (text: unknown): string => `${text ?? ""}`.replace(/[&<>"]/g, (sign) => SIGNS[sign] ?? sign);

const page = (title: string, lines: readonly unknown[], isIndexed: boolean, rest = ""): Reply =>
  new Reply(
    200,
    `<!doctype html><meta name="viewport" content="width=device-width">
    ${isIndexed ? "" : '<meta name="robots" content="noindex,nofollow">'}
    <title>${safe(title)}</title><h1>${safe(title)}</h1>
    ${lines.flatMap((line) => (line ? `<p>${safe(line)}</p>` : [])).join("")}${rest}`,
    HTML,
  );
const HTML = "text/html; charset=utf-8";
const hidden = (): Reply => new Reply(404, "<h1>404</h1>", HTML);

function personPage(world: World, handle: string): Reply | null {
  const who = handle ? accountBy(world, "handle", handle) : undefined;
  if (!who) return null;
  const { isPublic, seo } = pageOf(world, who.id);
  if (!isPublic) return hidden();
  const fields = Object.values(readableFields(world, who, 3)).map(({ value }) => value);
  return page(nameOf(who), [`@${who.handle}`, who.about, ...fields], seo);
}

/** Null where nobody and no business has this address. */
export function publicPage(world: World, path: string, host: string | undefined): Reply | null {
  const its = businessAt(world, path.slice(1));
  if (!its) return personPage(world, path.slice(1));
  if (its.profile.isPublic === false) return hidden();
  const { businessName, businessType, description, workingHours, city, address, contacts, photos } =
    its.profile;
  const lines = [
    businessType,
    description,
    workingHours,
    city,
    address,
    contacts?.phone,
    contacts?.email,
    contacts?.website,
    ...its.vacancies.filter(({ status }) => status !== "closed").map(({ title }) => title),
  ];
  const pictures = (photos ?? []).map(
    (url) => `<img width="240" alt="" src="${safe(pictureAt(host, url))}">`,
  );
  return page(businessName ?? "", lines, its.profile.seoIndexable === true, pictures.join(""));
}
