// The app's real server is somebody else's, and puts things in its own way: it counts ids, writes times out, says last
// what is first here, leaves out what it need not tell, and knows of kinds that the app has never heard of. This says
// each reply as such a server might, so that nothing in the app comes to rely on how the stand-in server happens to
// put it.
//
// Where the reply of a new operation leaves the server a choice, give it a row below.
import { Reply } from "./operation.ts";
import { operations } from "./operations/index.ts";
import type { Asked } from "./standIn.ts";

type Fields = Readonly<Record<string, unknown>>;

/** Each field is named by the way to it: "items.id" is the id of each of the items. */
interface Choice {
  /** Ids, and marks of where the next page begins, that are numbers there. */
  numbers?: readonly string[];
  /** Times that are written out. */
  dates?: readonly string[];
  /** Lists that begin at the other end. */
  turned?: readonly string[];
  /** What the app is not told. */
  unsaid?: readonly string[];
  /** One more in a list, like its last but for what nobody has heard of. */
  news?: Readonly<Record<string, Fields>>;
}

const POSTS: Choice = { numbers: ["next", "posts.photos.id", "posts.videos.id"] };
const LISTINGS: Choice = {
  numbers: ["next", "items.id"],
  dates: ["items.published_at", "items.expires_at"],
};
const LISTING: Choice = {
  numbers: ["item.id", "item.photos.id"],
  dates: ["item.published_at", "item.expires_at"],
};
const VACANCIES: Choice = { numbers: ["vacancies.userId"] };
const MADE: Choice = { numbers: ["id"] };

const CHOICES: Readonly<Record<string, Choice>> = {
  "/cats": { news: { "": { key: "zeppelin", label: "Zeppelins", group: "sky", sect: "sky" } } },
  "/events-box": { turned: ["items"] },
  "/market-card": LISTING,
  "/market-cats": {
    news: {
      items: { key: "zeppelins", name: "Zeppelins" },
      "items.attrs": { key: "shine", type: "colour", req: false },
    },
  },
  "/market-list": LISTINGS,
  "/nearby": { numbers: ["places.id"], turned: ["items", "places"] },
  "/poi-highlights": { turned: ["items"] },
  "/svc/adcab-image": { numbers: ["key"] },
  "/svc/adcab-me": { numbers: ["campaigns.id", "campaigns.place_ref", "campaigns.creatives.image_key"] },
  "/svc/adcab-save": MADE,
  "/svc/business-profile-save": { unsaid: ["card"] },
  "/svc/business-vacancies": VACANCIES,
  "/svc/business-vacancy-delete": VACANCIES,
  "/svc/business-vacancy-save": VACANCIES,
  "/svc/cashier-history": { numbers: ["items.id"] },
  "/svc/cashier-me": { numbers: ["advertiser.id", "outlets.id"] },
  "/svc/cashier-scan": { numbers: ["scan_id"] },
  "/svc/coupon-accept": { numbers: ["claim.id"] },
  "/svc/coupon-mine": { numbers: ["active.id", "past.id"] },
  "/svc/event-talk": { numbers: ["items.id"], turned: ["items"] },
  "/svc/inq-messages": { turned: ["messages"] },
  "/svc/inq-threads": { dates: ["threads.last_at", "threads.expires_at"] },
  "/svc/mk-card": LISTING,
  "/svc/mk-create": MADE,
  "/svc/mk-favs": LISTINGS,
  "/svc/mk-mine": LISTINGS,
  "/svc/mk-photo-up": MADE,
  "/svc/partner-status": { numbers: ["partner.user_id"] },
  "/svc/place": { numbers: ["reviews.id", "photos.id"], dates: ["src.srcChecked", "story.checkedAt"] },
  "/svc/profile-save": { unsaid: ["card"] },
  "/svc/public-vacancies": VACANCIES,
  "/svc/recruiter-roles": {
    numbers: ["recruiters.uid"],
    unsaid: ["recruiters.since"],
  },
  "/svc/report": { numbers: ["report.id"] },
  "/svc/reports": {
    numbers: ["items.id"],
    dates: ["items.ends_at"],
    turned: ["items"],
    news: { items: { id: 1, kind: "meteor" } },
  },
  "/svc/social-biz-posts": POSTS,
  "/svc/social-comments": { numbers: ["next"] },
  "/svc/social-feed": POSTS,
  "/svc/social-photo-up": MADE,
  "/svc/social-post": { unsaid: ["reach"] },
  "/svc/social-posts": POSTS,
  "/svc/social-video-up": MADE,
  "/svc/standing": {
    news: { caps: { key: "fly", name: "Flying", group: "sky", groupName: "In the sky" } },
  },
  "/svc/trips": { dates: ["trips.from"] },
};

const unknown = Object.keys(CHOICES).filter(
  (path) => !operations.has(`POST ${path}`) && !operations.has(`GET ${path}`),
);
if (unknown.length) throw new Error(`There is no operation ${unknown.join(", ")}`);

/** What servers say where there is nothing to tell: here each path has one way of its own. */
const SILENCE = ["{}", "[]", "true", "", "OK"];

/** Nothing else in a request looks like one of the numbers that ids get. */
const FIRST = 4_242_000_000;
const ANY = /\b4242\d{6}\b/g;

const isRecord = (its: unknown): its is Fields =>
  typeof its === "object" && its !== null && !Array.isArray(its);

/** Undefined for the nonsense that a test may have put there. */
function valueIn(json: string): unknown {
  try {
    return JSON.parse(json);
  } catch {
    return undefined;
  }
}

export interface Otherwise {
  said(path: string, reply: Reply): Reply;
  /** What the app asks, with the ids that are meant by its numbers. */
  meant(asked: Asked): Asked;
}

export function createOtherwise(): Otherwise {
  const ids: string[] = [];
  const idOf = (number: string): string => ids[Number(number) - FIRST] ?? number;

  function numberOf(id: string): number {
    if (/^\d+$/.test(id)) return Number(id);
    if (!ids.includes(id)) ids.push(id);
    return FIRST + ids.indexOf(id);
  }

  function reworded(its: unknown, way: string, choice: Choice): unknown {
    if (Array.isArray(its)) {
      const all = its.map((one) => reworded(one, way, choice));
      const [last, news] = [all.at(-1), choice.news?.[way]];
      if (news && isRecord(last)) all.push({ ...last, ...news });
      return choice.turned?.includes(way) ? all.reverse() : all;
    }
    if (isRecord(its)) {
      const said = Object.entries(its).flatMap(([name, one]) => {
        const on = way ? `${way}.${name}` : name;
        return choice.unsaid?.includes(on) ? [] : [[name, reworded(one, on, choice)]];
      });
      return Object.fromEntries(said);
    }
    if (typeof its === "number") return choice.dates?.includes(way) ? new Date(its).toISOString() : its;
    if (typeof its !== "string") return its;
    if (choice.numbers?.includes(way)) return numberOf(its);
    // The same id as a text.
    return ids.includes(its) ? String(numberOf(its)) : its;
  }

  return {
    said(path, reply) {
      const { status, content, type, headers } = reply;
      const isOurs = path.startsWith("/svc/") || CHOICES[path];
      const value = isOurs && typeof content === "string" ? valueIn(content) : undefined;
      if (status !== 200 || value === undefined) return reply;
      const its = reworded(value, "", CHOICES[path] ?? {}) as object;
      if (!isRecord(its)) return new Reply(status, its, type, headers);
      const isSilent = Object.keys(its).length === 0;
      const said = isSilent ? (SILENCE[path.length % SILENCE.length] ?? "") : { error: "", ...its };
      return new Reply(status, said, type, headers);
    },
    meant({ url, bytes, ...asked }) {
      const isJson = String(asked.headers["content-type"]).includes("json");
      const body = JSON.stringify(isJson ? valueIn(bytes.toString("utf8")) : undefined, (_, one: unknown) => {
        if (typeof one === "number") return ids[one - FIRST] ?? one;
        return typeof one === "string" ? one.replace(ANY, idOf) : one;
      });
      return {
        ...asked,
        url: new URL(url.href.replace(ANY, (number) => encodeURIComponent(idOf(number)))),
        bytes: body === undefined ? bytes : Buffer.from(body),
      };
    },
  };
}
