/*
 * Asks the host who the player is and packs the answer into one JSON text. Signing in uses just
 * what was allowed before, while `profile` first settles privacy and then asks the player if
 * needed.
 */
import { answered } from "../patience";
import type { Platform } from "../platform";
import { isAllowed, type MiniGameRuntime } from "./runtime";

const NOTHING_TO_ASK = Promise.resolve({ needAuthorization: false });

/** Who the player is, as texts that only the host's own servers can read. */
export function identity(runtime: MiniGameRuntime): Required<Pick<Platform, "signIn" | "profile">> {
  // Without a login there is no text at all. If just the user data fails, the code still goes out
  // alone, as in {"code":"c"}.
  const tell = async (withUser: boolean): Promise<string | null> => {
    const login = await answered(runtime.login(), null);
    const user = login && withUser ? await answered(runtime.getUserInfo(), null) : null;
    if (!login) return null;
    const { userInfo, encryptedData, iv } = user ?? {};
    return JSON.stringify({ code: login.code, ...(user && { userinfo: userInfo, encryptedData, iv }) });
  };
  const isKnown = () => isAllowed(runtime, "scope.userInfo");
  const ask = () => runtime.getUserProfile({ desc: "用于刷新昵称" }).then(() => true);
  /** Without it the host refuses everything else. */
  const agreesToPrivacy = async (): Promise<boolean> => {
    const setting = await answered(runtime.getPrivacySetting?.() ?? NOTHING_TO_ASK, null);
    // No answer counts as a refusal, but a runtime without this setting counts as agreed.
    if (!setting?.needAuthorization) return setting !== null;
    return answered(
      runtime.requirePrivacyAuthorize!().then(() => true),
      false,
    );
  };
  return {
    async signIn() {
      const token = await tell(await isKnown());
      return token ? { token, channel: "" } : null;
    },
    async profile() {
      if (!(await agreesToPrivacy())) return null;
      return (await isKnown()) || (await answered(ask(), false)) ? tell(true) : null;
    },
  };
}
