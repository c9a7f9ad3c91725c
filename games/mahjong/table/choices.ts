import type { Body } from "#protocol/codec";
import { type MessageId, NetId } from "#protocol/const";
import type { MjNotify } from "../messages";
import { isChi, meldTiles } from "../rules/melds";
import { MahjongOperationType as Op } from "../rules/operations";
import type { Offer } from "../rules/seat";
import { HIDDEN_TILE } from "../rules/tiles";
import type { MjState } from "./state";

/** One way to answer: what the player sees of it, and what the server hears. */
export interface Way {
  tiles: readonly number[];
  request: readonly [id: MessageId, body: Body];
}

/** A button. With several ways behind it, the player chooses among them. */
export interface Choice {
  text: string;
  ways: readonly Way[];
}

/** What players call the hands that score without winning. */
export const SHOWN_HANDS: Readonly<Record<number, string>> = {
  [Op.WIK_BAN_BAN]: "板板胡",
  [Op.WIK_QUE_YI_SE]: "缺一色",
  [Op.WIK_SI_XI]: "大四喜",
  [Op.WIK_LIU_LIU_SHUN]: "六六顺",
  [Op.WIK_MHSN]: "梅花三弄",
  [Op.WIK_JTYV]: "金童玉女",
  [Op.WIK_JIE_JIE_GAO]: "节节高",
  [Op.WIK_SAN_TONG]: "三同",
  [Op.WIK_YI_ZHI_HUA]: "一枝花",
  [Op.WIK_YI_ZHI_NIAO]: "一只鸟",
  [Op.WIK_ZTSX]: "中途大四喜",
  [Op.WIK_ZTLLS]: "中途六六顺",
};

const BU: readonly number[] = [Op.WIK_BU_MING_GANG, Op.WIK_BU_PENG_GANG, Op.WIK_BU_AN_GANG];

/** The word for what somebody does with tiles. A hand that is only shown has its own name: nobody has won yet. */
export function wordFor(action: number): string {
  if (isChi(action)) return "吃";
  if (action === Op.WIK_PENG) return "碰";
  if (action === Op.WIK_CHI_HU) return "胡";
  if (action in SHOWN_HANDS) return SHOWN_HANDS[action]!;
  if (action === Op.WIK_TING_PAI) return "听";
  if (action === Op.WIK_NEED) return "要";
  if (BU.includes(action)) return "补";
  return meldTiles(action, 1) ? "杠" : "";
}

export const stakeName = (points: number, word: string): string =>
  points > 0 ? `${word}${points}` : `不${word}`;

/** What a seat has shown without winning, in as few words as have room on a portrait. */
export const scoredName = ([first, ...more]: readonly number[]): string =>
  more.length > 0 ? `亮牌 ×${more.length + 1}` : (SHOWN_HANDS[first ?? 0] ?? "");

/** The buttons stand in this order, the way out last. */
const ORDER = [...Object.values(SHOWN_HANDS), "吃", "碰", "补", "杠", "听", "要", "胡"];

/** What the player should know of an offer that buttons alone don't tell. */
export function hintFor({ offer }: Pick<MjState, "offer">): string {
  const kinds = offer?.actions.map(({ action_id }) => action_id) ?? [];
  if (kinds.includes(Op.WIK_NEED)) return "海底：最后一张牌，要不要？";
  if (kinds.some((kind) => kind in SHOWN_HANDS)) return "亮牌就得分，亮完接着打";
  const opens = kinds.some((kind) => wordFor(kind) === "杠") && kinds.some((kind) => BU.includes(kind));
  return opens ? "补摸一张；杠翻两张，手牌不能再换" : "";
}

const answer = ({ action_flag }: MjNotify, action: number, relevant_card: number): Way["request"] => [
  NetId.C2S_MJ_OPERATE_REQUEST,
  { action, relevant_card, action_flag },
];

function wayOf(offer: MjNotify, { action_id, relevant_card }: Offer): Way {
  const meld = meldTiles(action_id, relevant_card) ?? [relevant_card];
  return {
    // The claimed tile of a run lies in the middle; here the player reads the run.
    tiles: meld.map((tile) => (tile === HIDDEN_TILE ? relevant_card : tile)).sort((a, b) => a - b),
    request: answer(offer, action_id, relevant_card),
  };
}

/** The answer of who wants nothing. */
export const passing = (offer: MjNotify): Way => ({ tiles: [], request: answer(offer, Op.WIK_NULL, 0) });

/** What the player can press now. */
export function choicesOf({ offer, stakes, stakeWord }: MjState): readonly Choice[] {
  if (stakes.length > 0)
    return stakes.map((opt) => ({
      text: stakeName(opt, stakeWord),
      ways: [{ tiles: [], request: [NetId.C2S_MJ_XIA_PAO, { opt }] }],
    }));
  if (!offer) return [];
  const choices = ORDER.flatMap((text) => {
    const ways = offer.actions.filter(({ action_id }) => wordFor(action_id) === text);
    return ways.length > 0 ? [{ text, ways: ways.map((way) => wayOf(offer, way)) }] : [];
  });
  const pass = { text: "过", ways: [passing(offer)] };
  return offer.no_pass ? choices : [...choices, pass];
}
