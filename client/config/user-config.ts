import { guarded, storage } from "#engine";

/** How the BBTZ table sorts a hand: in plain order, special sets first, as many sets as possible first. */
export const BBTZGameLiPaiTypeEnum = { NONE: 0, SPECIAL: 1, MORE: 2 } as const;
export type BBTZGameLiPaiTypeEnum = (typeof BBTZGameLiPaiTypeEnum)[keyof typeof BBTZGameLiPaiTypeEnum];

const APP_CONFIG = "APP_CONFIG";

/** What the player has set, with what holds until then. */
class UserSettings {
  /** 0 to 1; 0 is off */
  musicVoice = 0.3;
  effectVoice = 0.3;
  /** mahjong tables lie flat */
  twoDMode = false;
  BBTZGameLiPaiType: BBTZGameLiPaiTypeEnum = BBTZGameLiPaiTypeEnum.SPECIAL;
  /** Other players' emojis are not shown. A month card gives the right to it. */
  isPinBiMotions = false;
}

/** The player's settings, kept on the device. */
export class UserConfig {
  static #settings: UserSettings | null = null;

  /** Always the same record. Change its fields, then save it. */
  static getConfig(): UserSettings {
    UserConfig.#settings ??= load();
    return UserConfig.#settings;
  }

  static saveConfig(): void {
    if (UserConfig.#settings) storage.set(APP_CONFIG, JSON.stringify(UserConfig.#settings));
  }

  /** Reads them from the device again, as after a start. */
  static forget(): void {
    UserConfig.#settings = null;
  }
}

/** Fields of a newer client are kept for it. */
function load(): UserSettings {
  const stored = guarded("The settings are damaged", () => JSON.parse(storage.get(APP_CONFIG) || "{}"));
  const given = Object.entries(stored ?? {}).filter(([, value]) => value !== null);
  return Object.assign(new UserSettings(), Object.fromEntries(given));
}
