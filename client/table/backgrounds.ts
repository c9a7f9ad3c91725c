import { Component, instantiate, type Prefab, storage, tween } from "#engine";
import type { RoomType } from "#protocol/const";
import { TablePart } from "./table-part";

/** The cloths that players can choose from at a table. */
export interface ClothChoice {
  /** where the device keeps the choice */
  key: string;
  /** how many of the scene's cloths there are to choose from, and the one to begin with; the first is 1 */
  count: number;
  default: number;
}

/** A table's choices by the type of the room. Without one it keeps its first cloth. */
export type ClothChoices = Readonly<Partial<Record<RoomType, ClothChoice>>>;

const FADE_SECONDS = 0.25;

/** Where the scene lays one of its cloths. */
export class Background extends Component {
  cloths: readonly Prefab[] = [];

  #number = 0;

  override onLoad(): void {
    this.lay(1);
  }

  /** Cloths are counted from 1. A new one can come in softly. */
  lay(number: number, softly = false): void {
    if (number === this.#number) return;
    this.#number = number;
    const before = [...this.node.children];
    const cloth = instantiate(this.cloths[number - 1]!);
    this.node.addChild(cloth);
    const clear = () => {
      for (const old of before) old.destroy();
    };
    if (!softly) clear();
    else tween(cloth).set({ opacity: 0 }).to(FADE_SECONDS, { opacity: 255 }).call(clear).start();
  }
}

/** The cloth on the table. */
export class Backgrounds extends TablePart {
  override readonly operations = {
    /** On to the next one. */
    cloth: () => {
      const { choice } = this;
      if (!choice) return;
      storage.set(choice.key, String((this.#chosen(choice) % choice.count) + 1));
      this.#lay(true);
    },
  };

  get choice(): ClothChoice | null {
    return this.table.backgrounds[this.table.room.table_type] ?? null;
  }

  override build(): void {
    this.#lay(false);
  }

  #lay(softly: boolean): void {
    const { choice } = this;
    this.table.node.need("Background", Background).lay(choice ? this.#chosen(choice) : 1, softly);
  }

  /** What the device has kept, unless that makes no sense. */
  #chosen({ key, count, default: first }: ClothChoice): number {
    const kept = Number(storage.get(key));
    return Number.isInteger(kept) && kept >= 1 && kept <= count ? kept : first;
  }
}
