import { CardGroupType } from "../../shared/zipai/codes";
import { arrangements, byXi, findHu, findWaits } from "../../shared/zipai/hu";
import type { RoundTerms } from "../../shared/zipai/round/terms";
import { isWei, type ZipaiRules, type ZipaiSeat } from "../../shared/zipai/seat";
import { paohuziRules } from "./rules";
import type { Scoring, Settlement } from "./scoring";
import type { Params, Variant } from "./variant";
import { variants } from "./variants";

/** Everything that a room plays by. */
export interface PaohuziRoom extends Omit<Variant, "scoring"> {
  readonly terms: RoundTerms;
  readonly scoring: Scoring;
  readonly settlement: Settlement;
  /** 首局随机庄家: chance decides who deals first, not who opened the room. */
  readonly startsAnywhere: boolean;
  /** 荒庄6局解散: the match ends with the sixth round that nobody has won. */
  readonly mostDrawn: number;
}

const HAND = 20;
/** Where four players all play. */
const SMALL_HAND = 14;
const MOST_DRAWN = 6;

/** Nothing but groups of four has been laid down, so the hand is as it was dealt. */
const waitsSinceDeal = (seat: ZipaiSeat, rules: ZipaiRules): boolean =>
  seat.melds.every(({ typ }) => typ === CardGroupType.T_TI) &&
  Object.keys(findWaits(seat, byXi(rules))).length > 0;

/** The room of a variant. Its options come as numbers; missing ones count as 0. */
export function roomOf(subType: number, players: number, params: Params): PaohuziRoom {
  const { scoring, ...variant } = variants[subType]!(params);
  const rules = paohuziRules(subType, params);
  const { mustWin, winsPlayed, allPlay, hand = HAND, forbids, forgetsPeng, hides, keepsWaiting } = variant;
  const { pays } = variant;
  const isSmall = players === 4 && allPlay === true;
  const terms: RoundTerms = {
    rules,
    players,
    forgetsPeng,
    hides,
    ...(pays && { pays: (typ) => pays[typ] ?? 0 }),
    forbids: (call, seat, offered) =>
      !!forbids?.(call, seat, offered) || (!!keepsWaiting && isWei(call) && waitsSinceDeal(seat, rules)),
    handSize: isSmall ? SMALL_HAND : hand,
    rests: players === 4 && !isSmall,
    leftOut: players === 2 ? params.choupai_count : 0,
    hu(seat, won) {
      if (won?.from !== "played" || winsPlayed) return findHu(seat, rules, won);
      return arrangements(seat, rules, won).find(
        ({ made, xi }) => made === CardGroupType.T_PAO && xi >= rules.minXi,
      );
    },
    mustWin: (from) => mustWin === "always" || (mustWin === "played" && from === "played"),
    sharesHostCard: variant.sharesHostCard === true || params.hu_shi_zhong_pai === 1,
    keepsOpenCards: params.bu_ke_ming_zhang === 1,
    punishesOpenCards: true,
  };
  return {
    ...variant,
    terms,
    scoring: { ...scoring, minXi: rules.minXi },
    settlement: settlementOf(params),
    startsAnywhere: params.is_rand_dealer === 1,
    mostDrawn: params.is_huang_dis === 1 ? MOST_DRAWN : 0,
  };
}

function settlementOf({ beat_score, beat_count, add_score, add_count }: Params): Settlement {
  return {
    beat: beat_score && beat_count ? { below: beat_score, times: beat_count } : undefined,
    add: add_score && add_count ? { below: add_score, points: add_count } : undefined,
  };
}
