import { BundleInfo } from "#client/config/bundle-info";
import { UserConfig } from "#client/config/user-config";
import { DialogBase } from "#client/framework/dialogs/dialog-base";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { instantiate, type Node, type Picture, type Prefab } from "#engine";

type Config = ReturnType<typeof UserConfig.getConfig>;

interface ConfigSetting<Key extends keyof Config> {
  title: string;
  icon: Picture;
  /** the field of the player's settings that holds it */
  key: Key;
  choices: readonly { text: string; value: Config[Key] }[];
  /** Why the table can't change it now; nothing when it can. */
  refusal?: () => string;
  /** The table shows at once what it has come to. */
  changed?: () => void;
}
/** Something that players can set at a game's table, such as the language of its calls; what isn't in their settings makes its row itself. */
export type Setting = { [Key in keyof Config]: ConfigSetting<Key> }[keyof Config] | (() => SettingRow);

/** A setting as the dialog shows it; `choose` gets the place of a choice among the others. */
export interface SettingRow {
  title: string;
  icon: Picture;
  /** in words, or as they look */
  choices: readonly (string | Picture)[];
  chosen: number;
  choose: (place: number) => void;
}

/** How high each row is, and the sheet without what games add. */
const HEIGHT = { row: 74, sheet: 290 };

/** The settings of every table: the volumes, and what its game adds. */
export class GameSetting extends DialogBase {
  static override __path = "res/prefabs/dialog/GameSetting/GameSetting";
  static override __bundle = BundleInfo.GAME;

  override staysAtReset = true;
  draw!: (row: SettingRow) => Prefab;
  /** Where the game's rows are. */
  rows!: Node;

  override setData(settings: readonly Setting[]): this {
    this.rows.destroyChildren();
    for (const setting of settings) {
      const row = typeof setting === "function" ? setting() : this.#rowOf(setting, settings);
      this.rows.addChild(instantiate(this.draw(row)));
    }
    this.displayHeight = HEIGHT.sheet + settings.length * HEIGHT.row;
    return this;
  }

  override onClose(): void {
    GameSound.playButtonClick();
    this.close();
  }

  #rowOf(setting: Exclude<Setting, () => SettingRow>, settings: readonly Setting[]): SettingRow {
    const { title, icon, key, choices, refusal, changed } = setting;
    return {
      title,
      icon,
      choices: choices.map(({ text }) => text),
      chosen: choices.findIndex(({ value }) => value === UserConfig.getConfig()[key]),
      choose: (place) => {
        const { value } = choices[place]!;
        if (value === UserConfig.getConfig()[key]) return;
        const reason = refusal?.();
        if (reason) {
          void showToast(reason);
          this.setData(settings);
          return;
        }
        Object.assign(UserConfig.getConfig(), { [key]: value });
        UserConfig.saveConfig();
        if (!changed) return;
        changed();
        this.close();
      },
    };
  }
}
