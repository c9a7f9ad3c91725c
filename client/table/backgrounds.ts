import { Background } from "#client/framework/background";
import { PropInfo } from "#client/session/prop-info";
import { type Node, storage, Tween, tween } from "#engine";
import type { RoomType } from "#protocol/const";
import { type Operations, TablePart } from "./table-part";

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

const NAME_SECONDS = 0.15;

/** The cloth on the table: the player's own, if they have one, or one that the table offers. */
export class Backgrounds extends TablePart {
  /** What there is to read over the name of the game. */
  readonly #covers = new Set<string>();

  override get operations(): Operations {
    return {
      /** On to the next one. */
      cloth: () => {
        const { choice } = this;
        if (!choice) return;
        storage.set(choice.key, String((this.#chosen(choice) % choice.count) + 1));
        this.#lay(true);
      },
    };
  }

  /** Whoever has a cloth of their own needs no other. */
  get choice(): ClothChoice | null {
    return this.#own ? null : (this.table.backgrounds[this.table.room.table_type] ?? null);
  }

  override start(): void {
    this.#ground.lay(1);
    PropInfo.dispatch.on(
      this.table,
      PropInfo.Event.REFRSH_SKIN,
      () => this.table.roomInfo && this.#lay(true),
    );
  }

  override build(): void {
    this.#lay(false);
  }

  /** The game's name is woven into some cloths. It steps back while there is something to read over it. */
  showName(isShown: boolean, over = "words"): void {
    if (this.#covers.has(over) === !isShown) return;
    if (isShown) this.#covers.delete(over);
    else this.#covers.add(over);
    const name = this.#name;
    if (!name) return;
    Tween.stopAll(name);
    tween(name)
      .to(NAME_SECONDS, { opacity: this.#covers.size ? 0 : 255 })
      .start();
  }

  /** The latest cloth is the last one. Where one table serves several games, the name lies on the cloth. */
  get #name(): Node | null {
    return this.#ground.node.children.at(-1)?.find("woven") ?? this.table.node.find("woven");
  }

  get #ground(): Background {
    return this.table.node.need("Background", Background);
  }

  /** The number of what the player has put on; 0 for what is plain, or unknown here. */
  get #own(): number {
    const worn = PropInfo.propSkin?.cloth ?? 0;
    return this.#ground.has(worn) ? worn : 0;
  }

  #lay(softly: boolean): void {
    const { choice } = this;
    this.#ground.lay(this.#own || (choice ? this.#chosen(choice) : 1), softly);
    const name = this.#name;
    if (name && this.#covers.size) name.opacity = 0;
  }

  /** What the device has kept, unless that makes no sense. */
  #chosen({ key, count, default: first }: ClothChoice): number {
    const kept = Number(storage.get(key));
    return Number.isInteger(kept) && kept >= 1 && kept <= count ? kept : first;
  }
}
