/*
 * Checks which text a refusal gets when one feature's table falls back on another's.
 */
import { expect, test } from "vitest";
import { t } from "./engine";
import { errorTexts } from "./errorTexts";

const posts = errorTexts({ too_long: "sf_err_long", no_right: ({ left }) => `${left} km to go` });
/**
 * A reason without a row here goes to `posts` with the whole reply, which is how `left` reaches
 * its function.
 */
const comments = errorTexts({ too_long: "sc_err_long" }, posts);

test.each([
  [posts({ error: "too_long" }), t("sf_err_long")],
  [comments({ error: "too_long" }), t("sc_err_long")],
  [comments({ error: "no_right", left: 12 } as { error: string }), "12 km to go"],
  [comments({ error: "login_required" }), t("sf_err_login")],
  [posts({ error: "http_502" }), t("net_err")],
  [errorTexts({ net: "feedback_net_err" })({ error: "bad_json" }), t("feedback_net_err")],
  [posts({ error: "constructor" }), t("sf_err_other")],
  [posts(null), t("sf_err_other")],
])("%s", (said, expected) => expect(said).toBe(expected));
