/*
 * Checks that a text somebody typed about themselves turns into a number to dial, an address to
 * write to or a page to open, and nothing beyond that. The tables pair each text with the exact
 * link expected of it.
 */
import { expect, test } from "vitest";
import { applyUtm, dialLink, mailLink, webLink } from "./contactLinks";

// A number takes at least three characters, so in "*21*0812345678#" the "21" is passed over and
// the code never reaches the dialler.
test.each([
  [" +66 81-234 5678 ", "tel:+66812345678"],
  ["+66 (0)81 234 5678", "tel:+66812345678"],
  ["(02) 123-4567, evenings 081 234 5678", "tel:021234567"],
  ["1155", "tel:1155"],
  ["081‑234‑5678, copied from a page", "tel:0812345678"],
  ["*21*0812345678#", "tel:0812345678"],
  ["**21*0812345678%23", "tel:0812345678"],
  ["on request", null],
])("dials %s", (text, link) => {
  expect(dialLink(text)).toBe(link);
});

// The cut at "?" runs on past the line break, so "there" goes too.
test("writes to the one address alone", () => {
  expect(mailLink(" anna@example.com?bcc=all@example.com&body=Hi\nthere ")).toBe("mailto:anna@example.com");
});

test.each([
  ["pier.example/menu?day=1", "https://pier.example/menu?day=1&utm_source=Trovik&utm_medium=app"],
  ["HTTP://pier.example", "HTTP://pier.example?utm_source=Trovik&utm_medium=app"],
  ["https://pier.example?utm_source=own", "https://pier.example?utm_source=own"],
  ["weixin://dl/chat?username=anna", "weixin://dl/chat?username=anna"],
  [" ", ""],
])("tells the page that %s leads to who sent the visitor", (text, link) => {
  expect(applyUtm(text)).toBe(link);
});

test("opens nothing but pages as a page", () => {
  expect(webLink("intent://scan/#Intent;end")).toBe("https://intent://scan/#Intent;end");
  expect(webLink("javascript:alert(1)")).toBe("https://javascript:alert(1)");
});
