/*
 * Follows applications for work between several people, some of them in a browser and others
 * played by direct calls to the server under their handle. The page does the steps under test; the
 * server calls prepare the other side and show what it would get to see. Each test builds on its
 * own earlier steps: an application has to exist before it is accepted, and be accepted before its
 * contacts can be closed.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type { GhostProfile, Handshake, Vacancy } from "../src/business/api.ts";
import { journey } from "./app.ts";

const app = journey();
/**
 * Screens can lie over one another with the same ids in them, so only visible elements count.
 */
const seen = (page: Page, id: string) => page.getByTestId(id).filter({ visible: true });
const press = (page: Page, id: string) => seen(page, id).click();

/** What would tell who somebody is: a name, a picture, an account, a number. */
const WHO = /anton|emma|\bu-|81 555/i;

/**
 * Reads the requests as that person would receive them, which shows what the server gives away and
 * not merely what a page displays.
 */
async function requestsOf(handle: string) {
  const reply = await app.server.as(handle).post("/svc/handshakes-list");
  return reply as { incoming: Handshake[]; outgoing: Handshake[] };
}

test("two people apply for one vacancy, unnamed until they are accepted, and unnamed again once they close their contacts", async () => {
  const { vacancies } = (await app.server.as("nui").post("/svc/business-vacancies")) as {
    vacancies: Vacancy[];
  };
  const { id, title } = vacancies[0] as Vacancy;
  // A second business offers work under the same title, so that searching by title finds both and
  // only the id tells them apart.
  const reply = await app.server.as("mali_bakes").post("/svc/business-vacancy-save", { vacancy: { title } });
  const other = (reply as { vacancies: Vacancy[] }).vacancies.find((its) => its.title === title);
  // Goes to the first vacancy unless another id is given.
  const apply = async (page: Page, message: string, vacancyId = id) => {
    await seen(page, "jobs-query").fill(title);
    await press(page, `job-apply-${vacancyId}`);
    await seen(page, "apply-message").fill(message);
    await press(page, "apply-send");
  };
  const emma = await app.open({ as: "emma", screen: "vacancies" });
  await apply(emma, "I know the reef, and the way to it");
  await seen(emma, "apply-sheet").waitFor({ state: "hidden" });
  await seen(emma, "dialog").getByRole("button").click();
  // What she wrote here says nothing of the same letter to another business that looks for the same.
  app.server.faults.set("/svc/handshake-request", { status: 502 });
  await apply(emma, "I know the reef, and the way to it", other?.id);
  // The second letter fails at the server, and the page must say so. Had the app taken it for the
  // one already sent, this message would not appear.
  await seen(emma, "apply-said").waitFor();
  app.server.faults.clear();

  const anton = await app.open({ as: "anton", screen: "resumebox,vacancies" });
  // The connection breaks once during this application. The sheet must close all the same, and the
  // list below must hold his letter once, not twice.
  app.server.faults.set("/svc/handshake-request", { breakAt: 0.5, times: 1 });
  await apply(anton, "I drive by day and by night");
  await seen(anton, "apply-sheet").waitFor({ state: "hidden" });
  const { incoming } = await requestsOf("nui");
  // The newest stands first, which is why `incoming[0]` is Anton's request further down.
  expect(incoming.map(({ message }) => message)).toEqual([
    "I drive by day and by night",
    "I know the reef, and the way to it",
  ]);
  // Searches the whole answer as text, so a name hidden in any field is found, not just in those
  // the page uses.
  expect(JSON.stringify(incoming)).not.toMatch(WHO);

  const request = incoming[0]?.id ?? "";
  await app.server.as("nui").post("/svc/handshake-respond", { handshakeId: request, action: "accept" });
  expect((await requestsOf("nui")).incoming[0]?.candidateInfo).toMatchObject({ line: "anton" });
  await seen(anton, "dialog").getByRole("button").click();
  // Two screens were opened over the home screen; both have to go before the menu can be pressed.
  await anton.evaluate("phone.back()");
  await anton.evaluate("phone.back()");
  await press(anton, "menu");
  await press(anton, "drawer-tile-resumebox");
  await press(anton, `resume-write-${request}`);
  await seen(anton, "dm-input").fill("When do I start?");
  await press(anton, "dm-send");
  const threads = () => app.server.as("nui").get("/svc/inq-threads");
  // Before the contacts are closed the message must have arrived, which shows that the
  // conversation really was open.
  await expect.poll(async () => JSON.stringify(await threads())).toContain("When do I start?");
  await anton.evaluate("phone.back()");
  await press(anton, `resume-revoke-${request}`);
  await seen(anton, "resume-said").waitFor();
  // Asks in both ways the business has, by its list and by the single sender, for neither may name
  // him any more.
  const after = [
    await requestsOf("nui"),
    await app.server.as("nui").post("/svc/handshake-sender", { id: request }),
  ];
  expect(JSON.stringify(after)).not.toMatch(WHO);
});

test("a colleague signs in to accept an invitation, and asks for contacts in no name that is not theirs any more", async () => {
  // Keeps only the query of the web link, which carries the invitation, and puts it behind the
  // app's own scheme.
  const invite = async (owner: string) => {
    const { url } = (await app.server.as(owner).post("/svc/recruiter-invite")) as { url: string };
    return `trovik://join-recruiter${new URL(url).search}`;
  };
  const first = await invite("nui");
  const page = await app.open({ link: first });
  await app.signIn(page, "emma");
  // Accepting, too, must reach its end although the connection breaks once.
  app.server.faults.set("/svc/recruiter-invite-accept", { breakAt: 0.5, times: 1 });
  await press(page, "recinv-accept");
  await seen(page, "recinv-done").waitFor();
  // Makes her a colleague of a second business without the page: of "?t=abc" the part after the
  // sign is sent, "abc". She can then choose in whose name to ask.
  await app.server
    .as("emma")
    .post("/svc/recruiter-invite-accept", { t: (await invite("mali_bakes")).split("=")[1] });
  // Two quick touches at one place are taken for one.
  await seen(page, "recinv-find").click({ position: { x: 20, y: 20 } });

  const { items } = (await app.server.as("emma").post("/svc/ghost-profiles")) as { items: GhostProfile[] };
  const specialist = items[0]?.candidateUid;
  await press(page, `spec-ask-${specialist}`);
  await press(page, "ask-as-u-nui");
  // The right is withdrawn while the choice is already made on her screen. Sending must then fail,
  // take that name out of the choice and leave no request at the server.
  await app.server.as("nui").post("/svc/recruiter-revoke", { recruiterUid: "u-emma" });
  await press(page, "ask-send");
  await seen(page, "ask-said").waitFor();
  await seen(page, "ask-as-u-nui").waitFor({ state: "hidden" });
  expect((await requestsOf("emma")).outgoing).toEqual([]);
  await press(page, "ask-as-u-mali_bakes");
  await press(page, "ask-send");
  await seen(page, "spec-sent").waitFor();
  // Exactly one request, in the name of the business that still has her as a colleague.
  expect((await requestsOf("emma")).outgoing).toMatchObject([{ onBehalf: "business", viaRecruiter: true }]);

  // This invitation has been used and its right withdrawn, so the same link must not work again.
  await page.evaluate(`phone.open("${first}")`);
  await seen(page, "recinv-failed").waitFor();
});
