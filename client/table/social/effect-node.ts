import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { platform } from "#client/platform/platform";
import {
  type Clip,
  Component,
  instantiate,
  Node,
  type Picture,
  type Prefab,
  Sprite,
  tween,
  type Vec2,
  vec,
} from "#engine";
import { type GameType, PropNo, SexType } from "#protocol/const";
import type { GamePlayer } from "../game-player";
import { innerSide, type Side } from "./inner-side";
import type { Phrases } from "./phrases";

/** Something that is seen for a moment. */
export interface Effect {
  look: Prefab;
  clip: Clip;
  seconds: number;
  /** by its path below the sounds of all tables */
  sound?: string;
}

/** Flies to another seat, and becomes the effect there. */
export interface Throw extends Effect {
  icon: Picture;
  /** Players choose it by its name; one without can only be received. */
  name?: string;
}

/** Plays in the middle of the table, above its words. */
export interface Luck extends Effect {
  icon: Picture;
  text: string;
}

/** All that players can show each other, by the keys under which the chat sends it. */
export interface Effects {
  faces: Readonly<Record<string, Effect>>;
  throws: Readonly<Record<number, Throw>>;
  luck: Readonly<Record<number, Luck>>;
  /** The cards are mixed anew, for good luck. */
  shuffles: Readonly<Record<GameType, Effect>>;
}

const WORDS_SECONDS = 1.5;
const FLIGHT_SECONDS = 0.8;
/** The throw that games use, too: smaller, since cards lie on its way, and over before anybody has answered it. */
const BOMB = { motion: 3, scale: 0.7, seconds: 0.8 };
/** Everything pops up and fades away. */
const POP = { scale: 0.4, seconds: 0.15 };
/** From the middle of a portrait to where a bubble begins. */
const PORTRAIT = 56;
const SHAKE = { seconds: 0.2, jolts: 10, reach: 15 };
/** A luck is above the player's own buttons, with its words below it. */
const LUCK = { y: 120, words: -10 };

/** Draws what players show each other, above the table. Of what is over, nothing stays. */
export class EffectNode extends Component {
  effects!: Effects;
  bubble!: (side: Side, text: string) => Prefab;
  caption!: (text: string) => Prefab;
  #isShaking = false;
  /** Bombs of the round have gone off there. */
  #ground: Node | null = null;

  showEmoji({ node }: GamePlayer, key: string): void {
    const face = this.effects.faces[key];
    if (face) this.#play(face, this.#placeOf(node), `face ${node.name}`);
  }

  /** With the player's voice. */
  showTextMsg(player: GamePlayer, { texts, man, woman, bundle }: Phrases, key: string): void {
    const text = texts[key];
    if (!text) return;
    this.showGameTipMsg(player, text);
    GameSound.playEffect((player.data?.sex === SexType.man ? man : woman) + key, bundle);
  }

  showGameTipMsg({ node }: GamePlayer, text: string): void {
    const side = innerSide(node.worldPosition);
    const { x, y } = this.#placeOf(node);
    const at = vec(x + PORTRAIT * SIDES[side].x, y + PORTRAIT * SIDES[side].y);
    this.#show(this.bubble(side, text), at, WORDS_SECONDS, `words ${node.name}`);
  }

  async showProp(from: GamePlayer, to: GamePlayer, motion: number): Promise<void> {
    const thrown = this.effects.throws[motion];
    if (thrown) await this.#throw(thrown, from, this.#placeOf(to.node));
  }

  /**
   * Somebody has played a bomb: it goes off at a point of the world. The ground lies below the cards, so that they can be
   * read. Completes with false if it never lands.
   */
  showBomb(from: GamePlayer, goal: Vec2, seconds: number, ground: Node): Promise<boolean> {
    this.#ground = ground;
    const bomb = { ...this.effects.throws[BOMB.motion]!, seconds: BOMB.seconds };
    return this.#throw(bomb, from, this.node.fromWorld(goal), { seconds, ground, scale: BOMB.scale });
  }

  /** Something great has been played: where the host can shake the device, the table shakes with it. */
  chickLong(): void {
    const { vibrate } = platform();
    if (!vibrate || this.#isShaking) return;
    vibrate();
    const table = this.node.parent!;
    const { x, y } = table;
    const jolt = () => SHAKE.reach * (2 * Math.random() - 1);
    const shake = tween(table);
    for (let i = 0; i < SHAKE.jolts; i++)
      shake.set({ x: x + jolt(), y: y + jolt() }).delay(SHAKE.seconds / SHAKE.jolts);
    this.#isShaking = true;
    shake
      .set({ x, y })
      .call(() => {
        this.#isShaking = false;
      })
      .start();
  }

  async #throw(
    thrown: Throw,
    from: GamePlayer,
    goal: Vec2,
    { seconds = FLIGHT_SECONDS, scale = 1, ground = this.node } = {},
  ): Promise<boolean> {
    const thing = this.node.addChild(Object.assign(new Node("thing"), this.#placeOf(from.node), { scale }));
    thing.addComponent(Sprite).picture = thrown.icon;
    if (
      !(await tween(thing)
        .to(seconds, { ...goal, angle: -360 }, "sineInOut")
        .finished())
    )
      return false;
    thing.destroy();
    this.#play(thrown, ground.pointFrom(this.node, goal), "", ground);
    return true;
  }

  /** In the middle of the table. Which cards are shuffled, the game says. */
  showLuckyProp(prop: number, game?: GameType): void {
    const { luck, shuffles } = this.effects;
    const effect = prop === PropNo.ePropXiPai ? game !== undefined && shuffles[game] : luck[prop];
    if (!effect) return;
    this.#play(effect, vec(0, LUCK.y), "luck");
    const text = luck[prop]?.text;
    if (text) this.#show(this.caption(text), vec(0, LUCK.words), effect.seconds, "words");
  }

  /** A round begins: whatever flies or is said is over. */
  reset(): void {
    this.node.destroyChildren();
    this.#ground?.destroyChildren();
  }

  #play({ look, clip, seconds, sound }: Effect, at: Vec2, name = "", ground = this.node): void {
    const shown = this.#show(look, at, seconds, name, ground);
    tween(shown)
      .parallel(...[clip(shown)].flat())
      .start();
    if (sound) playSound(sound);
  }

  /** Shows something for a while, in place of what has the same name. */
  #show(look: Prefab, at: Vec2, seconds: number, name: string, ground = this.node): Node {
    if (name) for (const old of ground.children) if (old.name === name) old.destroy();
    const place = ground.addChild(Object.assign(new Node(name), at, { scale: POP.scale }));
    tween(place)
      .to(POP.seconds, { scale: 1 }, "backOut")
      .delay(seconds - 2 * POP.seconds)
      .to(POP.seconds, { opacity: 0 })
      .call(() => place.destroy())
      .start();
    return place.addChild(instantiate(look));
  }

  #placeOf(seat: Node): Vec2 {
    return this.node.pointFrom(seat, vec());
  }
}

const SIDES: Readonly<Record<Side, Vec2>> = {
  left: vec(-1, 0),
  right: vec(1, 0),
  above: vec(0, 1),
  below: vec(0, -1),
};

const playSound = (path: string): void => GameSound.playEffect(`res/sounds/${path}`, BundleInfo.GAME);
