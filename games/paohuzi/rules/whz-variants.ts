/*
 * Builds the variants in which a hand is nineteen cards and groups are what counts. Both functions
 * turn room params into plain settings and into callbacks that the play consults later: forbids
 * for a call that a seat may not make, hides for a laid group that others may not see. The
 * callbacks read the params they were built with and otherwise judge by their arguments alone.
 */
import { CardGroupType, OperationType } from "../../shared/zipai/codes";
import { isChi } from "../../shared/zipai/groups";
import { isWei } from "../../shared/zipai/seat";
import { type Named, times, when } from "./named";
import { names, type WonHand } from "./names";
import type { Params, Variant } from "./variant";

/** Nineteen cards and the one that wins are six groups and a pair. */
const HAND = 19;
const MOST_CHI = 2;
const T = CardGroupType;
/** 暗歪/暗溜: what a seat has made of cards that it drew itself. */
const HIDDEN: readonly number[] = [T.T_WEI, T.T_CHOU_WEI, T.T_TI, T.T_ZHA];
const isEating = ({ action_id }: { action_id: number }) => action_id === OperationType.WIK_CHI;

/** 报听: a hand that waits from the deal on counts more, most of all when it isn't the banker's. */
function waiting({ has_tian_hu_bao_ting, is_bao_ting_2fan, is_xian_jia_bao_ting_8fan }: Params): Named[] {
  const plain = is_bao_ting_2fan === 1 ? 2 : 1;
  // Seats other than the banker fall back to the banker's worth, so others is never below plain,
  // and testing others > 1 is enough to know whether the name is needed.
  const others = is_xian_jia_bao_ting_8fan === 1 ? 8 : plain;
  // A function, because who is banker is known only with the won hand. With just
  // is_xian_jia_bao_ting_8fan the banker gets 1 and the others 8.
  const counts = ({ isBanker }: WonHand) => (isBanker ? plain : others);
  return [
    ...when(has_tian_hu_bao_ting, ...times(8, names.dealt)),
    ...(others > 1 ? times(counts, names.waiting) : []),
  ];
}

/** 益阳歪胡子 */
export const waihuzi = (params: Params): Variant => ({
  hand: HAND,
  forgetsPeng: params.is_over_peng_no_peng !== 1,
  // Eating is forbidden only for a card that somebody played. A wei is forbidden for the cards
  // listed in noWei, and a seat without such a list is free to make it.
  forbids: (call, { noWei }, { card, from }) =>
    (params.is_no_chi_out_card === 1 && from === "played" && isEating(call)) ||
    (params.is_over_wei_no_wei === 1 && isWei(call) && !!noWei?.includes(card)),
  hides: (typ) => params.is_nei_yuan_hide === 1 && typ === T.T_TI,
  keepsWaiting: params.is_tian_hu_no_wei === 1,
  scoring: {
    fans: "multiplied",
    mostPoints: params.max_points,
    names: [
      ...waiting(params),
      ...when(params.is_hu_add_1xi, [names.any, { xi: 1 }]),
      ...when(params.has_da_xiao_zi_hu, ...times(4, names.big, names.small)),
      ...when(params.is_hai_di_hu_4fan, ...times(4, names.last)),
      ...when(
        params.has_quan_ming_tang,
        ...times(2, names.red, names.allCount),
        ...times(4, names.oneRed, names.black, names.pairs, names.single, names.reunion),
      ),
      ...when(params.has_hua_hu_zi, ...times(4, names.redEverywhere)),
    ],
  },
});

/** 沅江鬼胡子 */
export const guihuzi = (params: Params): Variant => ({
  hand: HAND,
  forgetsPeng: true,
  hides: (typ) => params.is_hide_wai_liu === 1 && HIDDEN.includes(typ),
  // Counts the chi that the seat has already laid: with one on the table another is allowed, with
  // two the third is refused.
  forbids: (call, { melds }) =>
    params.is_chi_max_2times === 1 &&
    isEating(call) &&
    melds.filter(({ typ }) => isChi(typ)).length >= MOST_CHI,
  scoring: {
    fans: "multiplied",
    mostPoints: params.max_points,
    names: [
      [names.single, { xi: params.diao_diao_shou_xi ?? 0 }],
      ...times(2, names.red, names.allCount),
      ...times(4, names.black, names.pairs),
    ],
  },
});
