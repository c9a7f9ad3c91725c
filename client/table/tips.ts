import { Component, director, Label, type Node, type Tween, tween } from "#engine";

/** How long a tip is read, and how fast it comes and goes, in seconds. */
const STAYS = 4;
const FADES = 0.5;

/** Something to know about the game, one after another, while a table waits for its players. */
export class Tips extends Component {
  texts: readonly string[] = [];

  #running: Tween<Node> | null = null;
  #next = 0;

  show(isWanted: boolean): void {
    if (isWanted === (this.#running !== null)) return;
    this.node.active = isWanted;
    this.#running?.stop();
    this.#running = null;
    // Not always the same one first.
    this.#next = Math.floor(director.clock.now() / 1000);
    if (isWanted) this.#tell();
  }

  #tell = (): void => {
    const { node, texts } = this;
    node.need("text", Label).string = texts[this.#next++ % texts.length]!;
    node.opacity = 0;
    this.#running = tween(node)
      .to(FADES, { opacity: 255 })
      .delay(STAYS)
      .to(FADES, { opacity: 0 })
      .call(this.#tell)
      .start();
  };
}
