/*
 * Checks which facts from other sources are shown beside a card, and in what words. Each case runs
 * sourceFacts on a partial card and compares the rows as plain text, so order, labels and
 * omissions are all tested at once.
 */
import { expect, test } from "vitest";
import { setLang } from "../../core/language";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import type { PlaceCard } from "../api";
import { hoursInWords, sourceFacts } from "./sourceFacts";

emptyPhone();

/**
 * Labels come from the current language, so English is set before the facts are built. Undefined
 * means that sourceFacts returned null.
 */
async function shown(src: PlaceCard["src"], place?: PlaceCard["place"]): Promise<string[] | undefined> {
  await setLang("en");
  return sourceFacts({ src, place } as PlaceCard)?.map(
    ({ label, values }) => `${label}: ${values.map(({ text }) => text).join(", ")}`,
  );
}

test("what the card says already is not said twice", async () => {
  // Compared without punctuation and case, both phones are 6639000237 and both sites coastexample,
  // so the hours alone remain.
  const src = {
    phone: "+66 39-000 237",
    site: "Coast.example/",
    hours: "Mo-Fr 09:00-24:00; Sa off",
  } as const;
  expect(await shown(src as never, { phone: "6639000237", site: "coast.example" } as never)).toEqual([
    "Opening hours: Mon-Fri 09:00-00:00; Sat closed",
  ]);
  expect(hoursInWords(" 24/7 ")).toBe("open 24/7");
  // The fb link repeats the site and is dropped, vk is not among the known networks, and ig is
  // linked though its address has no scheme.
  const links = [
    { k: "fb", url: "https://fb.example/pier" },
    { k: "vk", url: "https://vk.example/pier" },
    { k: "ig", url: "ig.example/pier" },
  ];
  expect(await shown({ site: "https://fb.example/pier", links } as never)).toEqual([
    "Page: https://fb.example/pier",
    "Online: Instagram",
  ]);
});

// A lower price alone yields an empty list, not undefined, because the price object itself counts
// as content. An unknown cuisine is shown as it came, an unknown amenity is dropped, and type is
// not looked at.
test.each([
  [{ price: { lo: 200, hi: 500 } }, ["Prices: ฿200-500"]],
  [{ price: { hi: 500 } }, ["Prices: up to ฿500"]],
  [{ price: { lo: 200 } }, []],
  [{ cuisine: "thai", props: ["wifi", "moon"] }, ["Cuisine: Thai", "Amenities: Wi-Fi"]],
  [{ cuisine: "martian" }, ["Cuisine: martian"]],
  [{ type: "pier" }, undefined],
])("%j reads %j", async (src, rows) => expect(await shown(src as never)).toEqual(rows));
