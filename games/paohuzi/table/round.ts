import { OperationType } from "#games/shared/zipai/codes";
import type { ZipaiLaidCards, ZipaiName, ZipaiPlayerResult, ZipaiResult } from "#games/shared/zipai/messages";
import { type Call, ZipaiWords } from "#games/shared/zipai/table/calls";
import type { ShownGroup, ZipaiRow } from "#games/shared/zipai/table/result";
import { ZipaiRoundPart } from "#games/shared/zipai/table/zipai-round-part";
import { paohuziRules } from "../rules/rules";
import { Part } from "../rules/scoring";

const W = OperationType;

/** What a name adds to the hand, as a winner reads it. */
const worthOf = ({ p_typ, value }: ZipaiName): string =>
  ({ [Part.FAN]: ` ${value}番`, [Part.TUN]: ` +${value}囤`, [Part.XI]: ` +${value}息` })[p_typ] ?? "";

/** What the WHZ games call a wei, and four equal cards. */
const WAI: Call = ["歪", "op_wai"];
const LIU: Call = ["溜", "op_liu"];
const WHZ_CALLS: Readonly<Record<number, Call>> = {
  ...{ [W.WIK_WEI]: WAI, [W.WIK_CHOU_WEI]: WAI },
  ...{ [W.WIK_TI]: LIU, [W.WIK_PAO]: LIU },
};
const WHZ_TITLES: Readonly<Record<string, string>> = { 偎: WAI[0], 提: LIU[0], 跑: LIU[0], 对: "将" };

const inWhz = (group: ShownGroup): ShownGroup => ({
  ...group,
  title: WHZ_TITLES[group.title] ?? group.title,
});

/** How hu-xi become points. The WHZ games and 剥皮 pay the hu-xi themselves. */
function sumOf({ fan_count: fan = 1, tun_count: tun = 0 }: ZipaiPlayerResult): string {
  if (tun) return `${tun}囤 × ${fan}番`;
  return fan > 1 ? `× ${fan}番` : "";
}

/** With more names than these there is no room for what each of them is worth. */
const MOST_EXPLAINED = 4;
/** Everybody reads so many names of a great hand before the result opens. */
const MOST_NAMES = 3;

/** A round of Paohuzi or of a WHZ game: its winner is celebrated, and the result tells how the points come about. */
export class PaohuziRound extends ZipaiRoundPart {
  get #isWhz(): boolean {
    return !paohuziRules(this.table.room.sub_type).keepsTriples;
  }

  protected override callOf(action: number, laid: ZipaiLaidCards): Call | undefined {
    return (this.#isWhz && WHZ_CALLS[action]) || super.callOf(action, laid);
  }

  protected override async celebrate({ id, result }: ZipaiResult): Promise<void> {
    const names = result.find(({ index }) => index === id)?.hu_log ?? [];
    const words = names.flatMap(({ hu_type }) => this.table.huNames[hu_type] ?? []);
    if (!words.length) return;
    const place = this.table.node.need("handNames");
    place.active = true;
    for (const word of words.slice(0, MOST_NAMES)) await place.need("word", ZipaiWords).say(word);
    place.active = false;
  }

  protected override roundRows(result: ZipaiResult): ZipaiRow[] {
    return super.roundRows(result).map((shown) => {
      const player = result.result.find(({ index }) => index === shown.chair)!;
      const row = this.#isWhz ? { ...shown, groups: shown.groups.map(inWhz) } : shown;
      if (!row.won) return row;
      const log = (player.hu_log ?? []).filter(({ hu_type }) => this.table.huNames[hu_type]);
      const names = log.map(
        (name) => this.table.huNames[name.hu_type] + (log.length > MOST_EXPLAINED ? "" : worthOf(name)),
      );
      const xing = (player.fanxin_log ?? []).map(({ value }) => `醒 +${value}囤`);
      const climbing = result.papoScore === 2 ? ["爬坡 2番"] : [];
      return {
        ...row,
        tags: [...names, ...xing, ...climbing],
        ...(row.worth && { worth: { ...row.worth, sum: sumOf(player) } }),
        ...(player.fanxin_log && { xing: player.fanxin_log.map(({ card }) => card) }),
      };
    });
  }
}
