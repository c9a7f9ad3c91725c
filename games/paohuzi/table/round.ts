import { signed } from "#client/table/results/amounts";
import { Label } from "#engine";
import { dahuType, OperationType } from "#games/shared/zipai/codes";
import type { ZipaiLaidCards, ZipaiName, ZipaiPlayerResult, ZipaiResult } from "#games/shared/zipai/messages";
import { BroughtCard } from "#games/shared/zipai/table/brought-card";
import { type Call, isSecondFour, ZipaiWords } from "#games/shared/zipai/table/calls";
import { PlayClock } from "#games/shared/zipai/table/play-clock";
import type { ShownGroup, ZipaiRow } from "#games/shared/zipai/table/result";
import { mayPlay } from "#games/shared/zipai/table/state";
import { ZipaiRoundPart } from "#games/shared/zipai/table/zipai-round-part";
import { PHZSubGame } from "#protocol/const";
import type { PaohuziRoom } from "../rules/room";
import { Part } from "../rules/scoring";
import { PaohuziBets } from "./bets";
import type { PaoHZGameTable } from "./pao-hz-game-table";

const W = OperationType;
const D = dahuType;

/** What a name adds to the hand, as a winner reads it. Some bring more than one thing. */
const worthOf = ({ p_typ, value }: ZipaiName): string =>
  ({ [Part.FAN]: ` ${value}番`, [Part.TUN]: ` +${value}囤`, [Part.XI]: ` +${value}息` })[p_typ] ?? "";

/** What the WHZ games call a wei, and four equal cards. */
const WAI: Call = ["歪", "op_wai"];
const LIU: Call = ["溜", "op_liu"];
const WHZ_CALLS: Readonly<Record<number, Call>> = {
  [W.WIK_WEI]: WAI,
  [W.WIK_CHOU_WEI]: WAI,
  [W.WIK_TI]: LIU,
  [W.WIK_PAO]: LIU,
};
const WHZ_TITLES: Readonly<Record<string, string>> = { 偎: WAI[0], 提: LIU[0], 跑: LIU[0], 对: "将" };

/** Who has drawn the winning card says so in 安化. */
const DRAWN: Call = ["胡", "op_zimo"];
/** What is heard at the second group of four; in 安化 nobody says that. */
const AGAIN = "op_chongpao";

const inWhz = (group: ShownGroup): ShownGroup => ({
  ...group,
  title: WHZ_TITLES[group.title] ?? group.title,
});

/** How hu-xi become points. The WHZ games and 剥皮 pay the hu-xi themselves. */
function sumOf({ fan_count: fan = 1, tun_count: tun = 0 }: ZipaiPlayerResult): string {
  if (tun) return `${tun}囤 × ${fan}番`;
  return fan > 1 ? `× ${fan}番` : "";
}

/** The hand would have brought more without the room's cap. */
function isCapped(
  { hu_log = [], cards_xi = 0, fan_count: fan = 1, tun_count: tun = 0 }: ZipaiPlayerResult,
  { scoring: { mostFan, mostPoints } }: PaohuziRoom,
): boolean {
  const more = hu_log.reduce((sum, { p_typ, value }) => sum + (p_typ === Part.XI ? value : 0), 0);
  return (!!mostFan && fan >= mostFan) || (!!mostPoints && (tun || cards_xi + more) * fan > mostPoints);
}

/** How long everybody looks at the card that is turned up after a win. */
const XING_SECONDS = 1.2;

/** What a winner has not achieved: nobody cheers for it before the result. */
const PLAIN: readonly number[] = [D.HU_PING_HU, D.hu_zimo, D.hu_huangfan, D.HUANG_SHANG_HUANG];

/** A round of Paohuzi or of a WHZ game: its winner is celebrated, and the result tells how the points come about. */
export class PaohuziRound extends ZipaiRoundPart {
  get #paohuzi(): PaoHZGameTable {
    return this.table as PaoHZGameTable;
  }
  get #isWhz(): boolean {
    return !this.#paohuzi.rules.terms.rules.keepsTriples;
  }

  /** The names of a hand that players know, each once. */
  #namesOf({ hu_log = [] }: ZipaiPlayerResult): number[] {
    return [...new Set(hu_log.map(({ hu_type }) => hu_type))].filter((type) => this.table.huNames[type]);
  }

  protected override callOf(action: number, laid: ZipaiLaidCards): Call | undefined {
    if (this.#isWhz && WHZ_CALLS[action]) return WHZ_CALLS[action];
    const call = super.callOf(action, laid);
    const isAgain = isSecondFour(laid) && this.table.room.sub_type !== PHZSubGame.AHPHZ;
    return call && isAgain ? [call[0], AGAIN] : call;
  }

  protected override huCallOf(result: ZipaiResult): Call | undefined {
    const winner = result.result.find(({ index }) => index === result.id);
    const isDrawn = winner?.hu_log?.some(({ hu_type }) => hu_type === D.hu_zimo);
    return isDrawn && this.table.room.sub_type === PHZSubGame.AHPHZ ? DRAWN : super.huCallOf(result);
  }

  protected override async celebrate(
    { id, result, xing_cards }: ZipaiResult,
    isHere: () => boolean,
  ): Promise<void> {
    const winner = result.find(({ index }) => index === id)!;
    // In 娄底 a hand is won without a word about it.
    const isQuiet = this.table.room.sub_type === PHZSubGame.FPF;
    const names = isQuiet ? [] : this.#namesOf(winner).filter((type) => !PLAIN.includes(type));
    if (names.length) {
      const place = this.table.node.need("handNames");
      place.active = true;
      for (const name of names)
        if (isHere()) await place.need("word", ZipaiWords).say(this.table.huNames[name]!);
      place.active = false;
    }
    // 随醒 goes by the winning card.
    if (!xing_cards) return;
    for (const { card, value } of winner.fanxin_log ?? []) if (isHere()) await this.#turnUp(card, value);
  }

  /** 醒: a card that brings the winner more comes from the deck. */
  async #turnUp(card: number, value: number): Promise<void> {
    const { node } = this.table;
    const place = node.need("xing");
    place.need("worth", Label).string = value ? `醒 +${value}囤` : "没醒";
    place.active = true;
    if (await place.need("", BroughtCard).bring(card, node.need("stock")))
      await this.table.wait(XING_SECONDS);
    place.active = false;
  }

  protected override show(): void {
    super.show();
    const { play } = this.state;
    this.table.node.need("clock/TimeClock0", PlayClock).turn = mayPlay(this.state) ? play : null;
  }

  protected override get settled(): string {
    const { settlement, bird } = this.#paohuzi.rules;
    const { beat, add } = settlement;
    return [beat && "翻倍", add && "加分", bird && "打鸟"].filter(Boolean).join("、");
  }

  protected override roundRows(result: ZipaiResult): ZipaiRow[] {
    return super.roundRows(result).map((shown) => {
      const player = result.result.find(({ index }) => index === shown.chair)!;
      const groups = this.#isWhz ? shown.groups.map(inWhz) : shown.groups;
      const row = { ...shown, groups, paid: result.all_ti_long_cards?.[shown.chair - 1] ?? [] };
      const piao = this.table.part(PaohuziBets).piaoOf(shown.chair);
      const paid = result.tempPoints ? shown.gain - result.tempPoints[shown.chair - 1]! : 0;
      const more = [...(piao ? [`飘${piao}分`] : []), ...(paid ? [`提龙 ${signed(paid)}`] : [])];
      if (!row.won) {
        const share = player.cards_xi ? [`得 ${player.cards_xi} 胡息`] : [];
        return { ...row, tags: [...(row.tags ?? []), ...share, ...more] };
      }
      const { hu_log = [], fanxin_log = [] } = player;
      const types = this.#namesOf(player);
      const worth = (type: number) => hu_log.filter(({ hu_type }) => hu_type === type).map(worthOf);
      const names = types.map((type) => this.table.huNames[type] + worth(type).join(""));
      const xing = fanxin_log.flatMap(({ value }) => (value ? `醒 +${value}囤` : []));
      const climbing = result.papoScore === 2 ? ["爬坡 2番"] : [];
      const capped = isCapped(player, this.#paohuzi.rules) ? ["封顶"] : [];
      return {
        ...row,
        tags: [...names, ...xing, ...climbing, ...more, ...capped],
        ...(row.worth && { worth: { ...row.worth, sum: sumOf(player) } }),
        ...(player.fanxin_log && { xing: player.fanxin_log.map(({ card }) => card) }),
      };
    });
  }
}
