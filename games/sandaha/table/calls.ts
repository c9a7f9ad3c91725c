import { BundleInfo } from "#client/config/bundle-info";
import { burst } from "#client/table/burst";
import { TableCalls } from "#games/shared/poker/table/table-calls";
import { faceOf } from "../../shared/poker/cards";
import { formOf } from "../rules/forms";
import { colourOf, type Order, TRUMP } from "../rules/order";
import type { SdhRoom } from "../rules/room";
import { Grade } from "../rules/scoring";
import { SDHLogic } from "../rules/sdh-global";
import { ALL_TRICKS } from "../rules/variants";
import type { Takeover } from "./takeover";

const SUITS = ["fangkuai", "meihua", "hongtao", "heitao"] as const;
const RESULTS: Readonly<Record<number, keyof typeof Grade>> = Object.fromEntries(
  Object.entries(Grade).map(([name, grade]) => [grade, name as keyof typeof Grade]),
);
const GRADE_VOICES: Readonly<Record<number, string>> = {
  20: "zhao",
  3: "qingguang",
  2: "xiaoguang",
  1: "guozhuang",
  [-1]: "kuazhuang",
  [-2]: "xiaodao",
  [-3]: "dadao",
};

/** How a round goes for the banker, in the players' words. */
export const gradeName = (grade: number): string => RESULTS[grade] ?? "";

const NAMES: Readonly<Record<string, string>> = { 无主: "wuzhu", 五色: "wuse", 四色: "sise" };

/** What a lead is called. */
function leadVoice(order: Order, cards: readonly number[]): string {
  const card = cards[0]!;
  const isTrump = colourOf(order, card) === TRUMP;
  const suit = SUITS[card >> 4];
  switch (formOf(order, cards)) {
    case SDHLogic.CT_SINGLE:
      if (!suit) return faceOf(card) === 15 ? "dawang" : "xiaowang";
      return isTrump ? "diaozhu" : faceOf(card) === 1 ? `${suit}A` : suit;
    case SDHLogic.CT_DOUBLE:
      return isTrump ? "zhuDouble" : `${suit}Double`;
    case SDHLogic.CT_DOUBLE_LINE:
      return "tuolaji";
    default:
      return "shuai";
  }
}

/** Bids that nobody can outdo. */
const BOLDEST: Readonly<Record<number, string>> = { 5: "5分", [ALL_TRICKS]: "罩" };

/** After so many bids their player goes on talking, some seconds later. */
const TALK = { chance: 16 / 50, seconds: 1, sayings: 9 };
/** The lowest bid of all has a saying of its own. */
const LOWEST_BID = 5;

const sayingOn = (bid: number): string =>
  `xianhua_jiaofen${bid === LOWEST_BID ? 0 : 1 + Math.floor(Math.random() * TALK.sayings)}`;

/** The voice, and the words over the table. */
const TAKEOVERS: Readonly<Record<Takeover, readonly [voice: string, words: string]>> = {
  last: ["yasi", "压死"],
  ruff: ["dubbing_bile", "毙了"],
  overruff: ["dubbing_gaibi", "盖毙"],
  higher: ["dani", "大你"],
};

/** What players say of the round, and what bursts in over the table. */
export class SdhCalls extends TableCalls {
  protected override readonly voices = BundleInfo.SDH;

  /** The bidding begins with this player. */
  askBid(seat: number): void {
    this.say(seat, "jiaofen");
  }

  bid(seat: number, { variant }: SdhRoom, bid: number, raises: boolean): void {
    this.say(seat, !bid ? "bujiao" : bid === ALL_TRICKS ? String(bid) : variant.nameOf(bid));
    const words = raises ? "拍" : BOLDEST[bid];
    if (words) void this.shout(words);
    if (bid && Math.random() < TALK.chance) void this.#talk(seat, bid);
  }

  async #talk(seat: number, bid: number): Promise<void> {
    if (await this.wait(TALK.seconds)) this.say(seat, sayingOn(bid));
  }

  /** The banker is about to name the trump. */
  askTrump(seat: number): void {
    this.say(seat, "jiaozhu");
  }

  /** The banker has named a suit, or something else that has a `name`. */
  trump(seat: number, trump: number, name: string): Promise<void> {
    const suit = SUITS[trump >> 4];
    this.say(seat, suit ? `${suit}z` : NAMES[name]!);
    return this.shout(suit ? TRUMPS[suit] : name);
  }

  /** The banker begins to bury. */
  bury(seat: number): void {
    this.say(seat, "zhuangjiamaipai");
  }

  /** The buried cards are gone. */
  buried(): void {
    this.sound("bury", BundleInfo.SDH);
  }

  lead(seat: number, order: Order, cards: readonly number[]): void {
    this.sound("audio_out_card");
    this.say(seat, leadVoice(order, cards));
    const form = formOf(order, cards);
    if (form === SDHLogic.CT_DOUBLE_LINE) void this.shout("拖拉机");
    else if (form > SDHLogic.CT_DOUBLE_LINE) void this.shout("甩牌");
  }

  /** `points`: what somebody who doesn't win the trick adds to it. */
  follow(seat: number, takeover: Takeover | null, points: number): void {
    this.sound("audio_out_card");
    if (takeover) {
      const [voice, words] = TAKEOVERS[takeover];
      this.say(seat, voice);
      void this.shout(words);
    } else if (points) this.say(seat, String(points));
  }

  throwFails(): Promise<void> {
    return this.shout("甩牌失败");
  }

  /** The banker's round is as good or as bad as that now. */
  grade(seat: number, grade: number): Promise<void> {
    this.say(seat, GRADE_VOICES[grade]!);
    if (grade >= Grade.小光) void burst(this.node.need("ribbons"));
    if (grade >= Grade.清光) void burst(this.node.need("fireworks"));
    return this.shout(gradeName(grade));
  }

  /** 拌禾: the banker ends the round before it has begun. */
  giveUp(seat: number): void {
    this.say(seat, "banhe");
  }

  announce(words: string): Promise<void> {
    return this.shout(words);
  }

  bottom(seat: number): Promise<void> {
    this.say(seat, "koudi");
    return this.shout("抠底");
  }

  deal(): void {
    this.sound("dealcard");
  }
}

const TRUMPS: Readonly<Record<(typeof SUITS)[number], string>> = {
  fangkuai: "方块主",
  meihua: "梅花主",
  hongtao: "红桃主",
  heitao: "黑桃主",
};
