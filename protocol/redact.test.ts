/*
 * Passes sample values through `redact` and checks that secrets vanish, harmless fields survive
 * and the input stays untouched. Samples to be hidden carry the marker S3, so one search of the
 * printed result covers every shape.
 */
import { describe, expect, it } from "vitest";
import { encodeRequest } from "./codec";
import { NetId } from "./const";
import { redact } from "./redact";

describe("redact", () => {
  it("hides secrets and shows the rest", () => {
    // The empty token stays because only truthy values are masked; "ok" stays because a `code` of
    // up to four characters counts as a status.
    const login = { account: "a1", password: "S3", token: "", channel: "h5", code: "ok" };
    const shown = { ...login, password: "***" };
    expect(redact(login)).toEqual(shown);
    expect(redact({ data: [{ loginData: login }], banker_id: 3, task_key: "share", no_pass: 1 })).toEqual({
      data: [{ loginData: shown }],
      banker_id: 3,
      task_key: "share",
      no_pass: 1,
    });
    expect(login.password).toBe("S3");
  });

  it.each([
    [
      "a player's bank and real name",
      { bank_account: "S3", bank_address: "S3", alipay_account_name: "S3", real_name_code: "S3" },
    ],
    [
      "keys of platforms",
      { openkey: "S3", session_key: "S3", sessionKey: "S3", api_key: "S3", accessToken: "S3" },
    ],
    ["a sign-in code", { code: "S3-0a1b2c" }],
    ["a whole record", { secret: { id: "S3" } }],
    ["JSON in JSON", { jsondata: JSON.stringify({ token: "x", inner: JSON.stringify({ password: "S3" }) }) }],
    ["JSON behind words", `Login_c2s(C2S_LOGIN): \n{"password":"S3"}`],
    ["half a JSON text", `{"cmd":"0011","password" : "S3 and mo`],
    ["an address", "https://pay.test/order?uid=1&sign=S3&session_key=S3"],
    ["an error", new Error('{"token":"S3"}')],
    ["a map", new Map([["pwd", "S3"]])],
    ["a frame", encodeRequest(NetId.C2S_LOGIN, { password: "S3" })],
  ])("hides %s", (_, value) => {
    const shown = JSON.stringify(redact(value));
    expect(shown).not.toContain("S3");
    // A value that was simply dropped would pass the check above too, so the result must show a
    // mask or a byte count.
    expect(shown).toMatch(/\*\*\*|bytes/);
  });

  it("copes with circles and endless depth", () => {
    const player: Record<string, unknown> = { name: "a", password: "S3" };
    player.self = player;
    const shown = redact(player) as typeof player;
    expect([shown.self, shown.password]).toEqual([shown, "***"]);
    // Fifty lists remain around "...", about 110 characters; if parsing failed, all 200,000
    // brackets would come back.
    expect(JSON.stringify(redact("[".repeat(1e5) + "]".repeat(1e5))).length).toBeLessThan(1000);
  });

  it.each(["你好", "{", "[微笑] 再来一局", "", 5, null, undefined, true])("leaves %j as it is", (value) =>
    expect(redact(value)).toBe(value),
  );
});
