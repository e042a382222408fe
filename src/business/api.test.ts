import { expect, test } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { businessVacanciesGet, recruiterInviteInfo } from "./api";

test("vacancies come bare or under their name", async () => {
  for (const json of [[{ id: 1, title: "Cook" }, 5], { vacancies: [{ id: 1, title: "Cook" }] }]) {
    fakeServer(() => ({ json }));
    expect(await businessVacanciesGet()).toMatchObject({ vacancies: [{ id: 1, title: "Cook" }] });
  }
  fakeServer(() => ({ json: null }));
  expect(await businessVacanciesGet()).toEqual({ vacancies: [] });
});

test("an invitation that no longer counts says why", async () => {
  const asked = fakeServer(() => ({ status: 410, json: { error: "expired" } }));
  expect(await recruiterInviteInfo("a b")).toMatchObject({ error: "expired" });
  expect(asked[0]?.path).toBe("/svc/recruiter-invite-info?t=a%20b");
});
