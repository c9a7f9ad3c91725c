import { Component, instantiate, type Prefab, tween } from "#engine";

const FADE_SECONDS = 0.25;

/** Where a scene lays one of its grounds: the cloth of a table, the view behind the lobby. */
export class Background extends Component {
  grounds: ReadonlyMap<number, Prefab> = new Map();

  #number = 0;

  /** Whether there is such a ground. */
  has(number: number): boolean {
    return this.grounds.has(number);
  }

  /** A new one can come in softly. */
  lay(number: number, softly = false): void {
    if (number === this.#number) return;
    this.#number = number;
    const before = [...this.node.children];
    const ground = instantiate(this.grounds.get(number)!);
    this.node.addChild(ground);
    const clear = () => {
      for (const old of before) old.destroy();
    };
    if (!softly) clear();
    else tween(ground).set({ opacity: 0 }).to(FADE_SECONDS, { opacity: 255 }).call(clear).start();
  }
}
