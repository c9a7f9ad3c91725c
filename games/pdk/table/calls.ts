import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { EffectNode } from "#client/table/social/effect-node";
import { ClipPlayer, Component, Label, type Node } from "#engine";
import { Kind, type Play, rankOf } from "../rules/plays";

interface Call {
  /** what bursts in over the table; nothing for plays of every turn */
  words?: string;
  /** the sound of the pattern */
  sound?: string;
  /** A bomb flies from the player first. */
  isThrown?: boolean;
}

const LONG = 8;

const BETS: Readonly<Record<number, string>> = { 1: "bujiabei", 2: "jiabei", 4: "chaojijiabei" };

/** What each kind of play shows and sounds like. */
function callOf({ kind, cards }: Play): Call {
  switch (kind) {
    case Kind.SINGLE_LINE:
      return { words: rankOf(cards[0]!) === 14 ? "通天顺" : "顺子", sound: "cardtype_one_line" };
    case Kind.DOUBLE_LINE:
      return { words: cards.length >= LONG ? "超长连对" : "连对", sound: "cardtype_double_line" };
    case Kind.THREE_LINE:
    case Kind.THREE_LINE_TAKE_SINGLE:
    case Kind.THREE_LINE_TAKE_DOUBLE:
      return { words: "飞机", sound: "plane" };
    case Kind.FOUR_TAKE_THREE:
      return { words: "四带三" };
    case Kind.BOMB:
      return { words: "炸弹", isThrown: true };
    case Kind.ROCKET:
      return { words: "王炸", sound: "rocket" };
    default:
      return {};
  }
}

/** The name under which the pack of voices has what a player says. */
function voiceOf(play: Play | null): string {
  if (!play) return `lord_v_pass_${2 + Math.floor(Math.random() * 3)}`;
  const { kind, cards } = play;
  const ranks = cards.map(rankOf);
  switch (kind) {
    case Kind.SINGLE:
      return `lord_v_1card_${ranks[0]}`;
    case Kind.DOUBLE:
      return `lord_v_2card_${ranks[0]}`;
    case Kind.SINGLE_LINE:
      return Math.max(...ranks) === 14 ? "lord_v_top_straight" : "lord_v_straight";
    case Kind.DOUBLE_LINE:
      return cards.length >= LONG ? "pairs" : "liandui";
    case Kind.THREE:
    case Kind.THREE_TAKE_SINGLE:
    case Kind.THREE_TAKE_DOUBLE:
      return `lord_v_3card_${ranks[2]}`;
    case Kind.BOMB:
      return "lord_v_bomb";
    case Kind.ROCKET:
      return "lord_v_rocket1";
    case Kind.FOUR_TAKE_THREE:
      return "lord_v_4_3";
    default:
      return "lord_v_plane_1";
  }
}

const play = (path: string) => GameSound.playEffect(`res/sounds/${path}`, BundleInfo.POKER);

/** Each play has one voice: a call, a sound and a word over the table, together, and then quiet. */
export class PdkCalls extends Component {
  /** Bursts in over the middle. */
  words: Node | null = null;

  announce(seat: number, cards: Play | null): void {
    this.#say(seat, voiceOf(cards));
    if (!cards) return;
    const { words, sound, isThrown } = callOf(cards);
    play("audio_out_card");
    if (sound) play(sound);
    if (isThrown) void this.#throwBomb(seat, words!);
    else if (words) void this.#shout(words);
  }

  async #throwBomb(seat: number, words: string): Promise<void> {
    const table = GameTable.instance!;
    const player = table.part(Seats).players.get(seat)!;
    if (await table.node.need("EffectNode", EffectNode).showBomb(player)) await this.#shout(words);
  }

  /** Completes when the words are gone. */
  async #shout(words: string): Promise<void> {
    this.words!.need("", Label).string = words;
    this.words!.active = true;
    if (await this.words!.need("", ClipPlayer).played("burst")) this.words!.active = false;
  }

  /** Somebody has one card left. */
  warn(seat: number): void {
    this.#say(seat, "lord_v_remain_voice_1");
    play("lastcard");
  }

  /** The round is over, and so many have never played. */
  async shutOut(players: number): Promise<void> {
    if (!players) return;
    play("danshuangguan");
    await this.#shout(players > 1 ? "双关" : "单关");
  }

  /** The result is told. */
  end(hasWon: boolean): void {
    play(hasWon ? "poker_win" : "poker_failue");
  }

  /** Somebody has chosen what a point counts. */
  bet(seat: number, times: number): void {
    const words = BETS[times];
    if (words) this.#say(seat, words);
  }

  #say(seat: number, words: string): void {
    const sex = GameTable.instance!.part(Seats).playerData.get(seat)?.sex;
    play(`${sex === 1 ? "new_man" : "new_woman"}/${words}`);
  }
}
