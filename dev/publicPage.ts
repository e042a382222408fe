// The plain page on which strangers read of a business, under its own address.
import { businessAt, pictureAt } from "./businesses.ts";
import { Reply } from "./operation.ts";
import type { World } from "./world.ts";

const SIGNS: Readonly<Record<string, string>> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;" };
const safe = (text: unknown): string => `${text ?? ""}`.replace(/[&<>"]/g, (sign) => SIGNS[sign] ?? sign);

/** Null where no business has this address. */
export function publicPage(world: World, path: string, host: string | undefined): Reply | null {
  const its = businessAt(world, path.slice(1));
  if (!its) return null;
  if (its.profile.isPublic === false) return new Reply(404, "<h1>404</h1>", "text/html; charset=utf-8");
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
  const html = `<!doctype html><meta name="viewport" content="width=device-width">
    ${its.profile.seoIndexable ? "" : '<meta name="robots" content="noindex,nofollow">'}
    <title>${safe(businessName)}</title><h1>${safe(businessName)}</h1>
    ${lines.flatMap((line) => (line ? `<p>${safe(line)}</p>` : [])).join("")}
    ${(photos ?? []).map((url) => `<img width="240" alt="" src="${safe(pictureAt(host, url))}">`).join("")}`;
  return new Reply(200, html, "text/html; charset=utf-8");
}
