import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { EffectNode } from "#client/table/social/effect-node";
import { director, type Vec2 } from "#engine";
import type { Play } from "../rules/turn";
import type { SheddingTable } from "./shedding-table";
import { TableCalls } from "./table-calls";

/** What a play shows and sounds like. */
export interface Call {
  /** what the player says, by its name in the pack of voices */
  voice: string;
  /** what bursts in over the table; nothing for plays of every turn */
  words?: string;
  /** The words stand in the middle also where others stand at their plays. */
  inMiddle?: boolean;
  /** the sound of the pattern */
  sound?: string;
  /** A bomb flies from the player first. */
  isThrown?: boolean;
  /** The table shakes. */
  shakes?: boolean;
}

/** Who passes sooner than so many milliseconds after somebody else is not heard. */
const PASSES_APART = 600;

/** Each play has one voice: a call, a sound and a word over the table, together, and then quiet. */
export abstract class SheddingCalls extends TableCalls {
  /** The words stand at the play that they name. */
  protected readonly atPlays: boolean = false;
  /** How many seconds a bomb flies, and where it goes off, from the middle of the table; if not said, at its own cards. */
  protected readonly bomb: { seconds: number; at?: Vec2 } = { seconds: 0.33 };
  #passed = Number.NEGATIVE_INFINITY;

  /** What a play is called; null is a pass. */
  protected abstract callOf(play: Play | null): Call;

  announce(seat: number, play: Play | null): void {
    if (!play && !this.#isHeard()) return;
    const { voice, words, inMiddle, sound, isThrown, shakes } = this.callOf(play);
    this.say(seat, voice);
    if (!play) return;
    this.sound("audio_out_card");
    if (sound) this.sound(sound);
    if (shakes) this.#effects.chickLong();
    const table = GameTable.instance as SheddingTable;
    const { cards } = table.seatViews.get(seat)!;
    // The next player's cards may lie there when the bomb arrives: its words come with it.
    if (isThrown) {
      const ground = table.node.need("blasts");
      const { seconds, at } = this.bomb;
      const goal = at ? ground.toWorld(at) : cards.node.toWorld(cards.box.center);
      void this.#effects.showBomb(table.part(Seats).players.get(seat)!, goal, seconds, ground);
    }
    // In the middle, the player's own words would cover the play itself.
    const isAtPlay = this.atPlays && !(inMiddle && seat);
    if (words) void this.shout(words, { cards: isAtPlay ? cards : null, isSmall: this.atPlays });
  }

  #isHeard(): boolean {
    const now = director.clock.elapsed();
    if (now - this.#passed < PASSES_APART) return false;
    this.#passed = now;
    return true;
  }

  get #effects(): EffectNode {
    return GameTable.instance!.node.need("EffectNode", EffectNode);
  }

  /** Somebody has one card left. */
  warn(seat: number): void {
    this.say(seat, "lord_v_remain_voice_1");
    this.sound("lastcard");
  }
}
