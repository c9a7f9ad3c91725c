import { BundleInfo } from "#client/config/bundle-info";
import { UserConfig } from "#client/config/user-config";
import { DialogBase } from "#client/framework/dialogs/dialog-base";
import { GameSound } from "#client/framework/game-sound";
import { instantiate, type Node, type Picture, type Prefab } from "#engine";

type Config = ReturnType<typeof UserConfig.getConfig>;

interface ConfigSetting<Key extends keyof Config> {
  title: string;
  icon: Picture;
  /** the field of the player's settings that holds it */
  key: Key;
  choices: readonly { text: string; value: Config[Key] }[];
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
  draw: ((row: SettingRow) => Prefab) | null = null;
  /** Where the game's rows are. */
  rows: Node | null = null;

  override onLoad(): void {
    this.setAnimationInfo(true);
  }

  override setData(settings: readonly Setting[]): this {
    this.rows!.destroyChildren();
    for (const setting of settings) {
      const row = typeof setting === "function" ? setting() : rowOf(setting);
      this.rows!.addChild(instantiate(this.draw!(row)));
    }
    this.displayHeight = HEIGHT.sheet + settings.length * HEIGHT.row;
    return this;
  }

  override onClose(): void {
    GameSound.playButtonClick();
    this.close();
  }
}

const rowOf = ({ title, icon, key, choices }: Exclude<Setting, () => SettingRow>): SettingRow => ({
  title,
  icon,
  choices: choices.map(({ text }) => text),
  chosen: choices.findIndex(({ value }) => value === UserConfig.getConfig()[key]),
  choose(place) {
    Object.assign(UserConfig.getConfig(), { [key]: choices[place]!.value });
    UserConfig.saveConfig();
  },
});
