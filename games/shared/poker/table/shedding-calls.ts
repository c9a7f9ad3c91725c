import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { EffectNode } from "#client/table/social/effect-node";
import { director } from "#engine";
import type { Play } from "../rules/turn";
import { TableCalls } from "./table-calls";

/** What a play shows and sounds like. */
export interface Call {
  /** what the player says, by its name in the pack of voices */
  voice: string;
  /** what bursts in over the table; nothing for plays of every turn */
  words?: string;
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
  #passed = Number.NEGATIVE_INFINITY;

  /** What a play is called; null is a pass. */
  protected abstract callOf(play: Play | null): Call;

  announce(seat: number, play: Play | null): void {
    if (!play && !this.#isHeard()) return;
    const { voice, words, sound, isThrown, shakes } = this.callOf(play);
    this.say(seat, voice);
    if (!play) return;
    this.sound("audio_out_card");
    if (sound) this.sound(sound);
    if (shakes) this.#effects.chickLong();
    // The next player's cards may lie there when the bomb arrives: its words come with it.
    if (isThrown) void this.#effects.showBomb(GameTable.instance!.part(Seats).players.get(seat)!);
    if (words) void this.shout(words);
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
