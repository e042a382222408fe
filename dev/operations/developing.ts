// For people who try the app in a browser, beside the addresses that `server.ts` names.

import { badRequest, type Operations, Reply } from "../operation.ts";
import { accountsOf, ticketOf } from "../people/accounts.ts";
import { waitingOf } from "../people/approvals.ts";

const HTML = "text/html; charset=utf-8";

/** Another person gets another phone: nothing stays of what was on it. */
const signIn = (ticket: string): string => `<!doctype html><script>
  if (localStorage.getItem("of") !== ${JSON.stringify(ticket)}) localStorage.clear();
  const stored = { of: ${JSON.stringify(ticket)}, "kv:qv_ticket": ${JSON.stringify(ticket)}, "kv:qv_ticket_kind": "mail", "kv:qv_onb": "1" };
  for (const [key, text] of Object.entries(stored)) localStorage.setItem(key, text);
  location.replace("/" + location.search);
</script>`;

/**
 * The ampersand goes first: done second, it would turn the "&lt;" just made into "&amp;lt;". "Salt
 * & <b>" becomes "Salt &amp; &lt;b>". Quotes stay, so the result fits between tags, not inside an
 * attribute.
 */
const escaped = (text: string): string => text.replaceAll("&", "&amp;").replaceAll("<", "&lt;");

export const developing = {
  "GET /as/": ({ world, rest }) => {
    const ticket = ticketOf(rest);
    // The ticket made from the name has to be among the accounts already; an unknown name gets a
    // 404 that repeats it as plain text.
    if (accountsOf(world).has(ticket)) return new Reply(200, signIn(ticket), HTML);
    return new Reply(404, `Nobody here is called ${rest}`, "text/plain");
  },
  "GET /dev/approvals": ({ world, headers }) => {
    // Picks out id and what, so the function that carries out the decision stays out of the
    // answer.
    const waiting = [...waitingOf(world).values()].map(({ id, what }) => ({ id, what }));
    // One path serves programs and browsers: without text/html in the accept header the bare list
    // goes out, with it a page whose buttons post back to the same path.
    if (!headers.accept?.includes("text/html")) return waiting;
    const rows = waiting.map(
      ({ id, what }) => `<li>${escaped(what)}
        <button onclick="decide('${id}', true)">Approve</button>
        <button onclick="decide('${id}', false)">Refuse</button>`,
    );
    return new Reply(
      200,
      `<!doctype html><title>Approvals</title><ul>${rows.join("") || "Nothing waits"}</ul><script>
        const headers = { "content-type": "application/json" };
        async function decide(id, approve) {
          const note = approve ? "" : prompt("Why?") ?? "";
          await fetch("", { method: "POST", headers, body: JSON.stringify({ id, approve, note }) });
          location.reload();
        }
      </script>`,
      HTML,
    );
  },
  /** Without an id the oldest. */
  "POST /dev/approvals": ({ world, body: { id, approve, note } }) => {
    const all = waitingOf(world);
    // String(id) lets an id sent as a number find its text key.
    const waiting = id === undefined ? [...all.values()][0] : all.get(String(id));
    if (!waiting) return badRequest("nothing_waits");
    // Taken off the list before the decision runs, so the same request cannot be decided a second
    // time.
    all.delete(waiting.id);
    // Approval needs a literal true: a missing value or the text "true" refuses.
    waiting.decide(approve === true, String(note ?? ""));
    return { what: waiting.what };
  },
} satisfies Operations;
