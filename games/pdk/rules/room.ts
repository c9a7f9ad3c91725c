import { PDKSubGame } from "#protocol/const";
import type { ParamsOf } from "../../shared/options/table";
import { BIG_JOKER, pack52, SMALL_JOKER } from "../../shared/poker/cards";
import type options from "../options";

/** All options of a room. */
export type PdkParams = ParamsOf<typeof options>;

/** What the room's options change about the plays. */
export interface PdkRules {
  /** 三带一: three of a kind may also take one card each, not only two. */
  threeWithOne: boolean;
  /** 可四带三: four of a kind may take three cards. */
  fourWithThree: boolean;
  /** 三A为炸弹: three aces are a bomb. */
  threeAces: boolean;
  /** 炸弹可拆: the cards of a bomb may be played in other patterns. */
  splitBombs: boolean;
}

/** Who leads the first round. */
export const FirstLead = { WITH_THREE: 0, HOLDS_THREE: 1, OWNER: 2, RANDOM: 3 } as const;

/** Everything that a room plays by. */
export interface PdkRoom extends PdkRules, Deal {
  players: number;
  /** 必须管: who can beat the standing play must. */
  mustBeat: boolean;
  /** A `FirstLead`. */
  firstLead: number;
  /** 轮庄: the lead goes round; otherwise the winner leads the next round. */
  leadGoesRound: boolean;
}

/** What the options of a room mean. */
export const roomOf = (subType: number, players: number, params: PdkParams): PdkRoom => ({
  ...dealOf(subType, params.poke_type),
  players,
  threeWithOne: params.san_yi === 1,
  fourWithThree: params.si_san === 1,
  threeAces: params.aaa === 1,
  splitBombs: params.zha_chai === 1,
  mustBeat: params.guan_mode === 1,
  firstLead: params.first_rule,
  leadGoesRound: params.host_type === 3,
});

/** How a gold room of the variant is played: there everybody must beat. */
export function goldRoomOf(subType: number): { players: number; params: Partial<PdkParams> } {
  const isDouble = subType === PDKSubGame.PDK_DOUBLE || subType === PDKSubGame.PDK_DOUBLE_15Z;
  const first_rule = isDouble ? FirstLead.RANDOM : FirstLead.HOLDS_THREE;
  return { players: isDouble ? 2 : 3, params: { guan_mode: 1, first_rule, zha_chai: 1 } };
}

/** The cards of a room. */
export interface Deal {
  deck: readonly number[];
  handSize: number;
}

/** Twos and aces that the short decks leave out: one two stays, and three aces or only one. */
const NOT_IN_48 = [0x02, 0x12, 0x22, 0x31];
const NOT_IN_45 = [0x02, 0x12, 0x22, 0x01, 0x11, 0x21, 0x3d];

/** The deck of a variant (its server sub type) and how many cards each player gets. */
export function dealOf(subType: number, pokeType = 1): Deal {
  if (subType === PDKSubGame.PDK_WZ) return { deck: [...pack52(), SMALL_JOKER, BIG_JOKER], handSize: 16 };
  const fifteen = subType === PDKSubGame.PDK_15Z || subType === PDKSubGame.PDK_DOUBLE_15Z || pokeType === 2;
  const left = fifteen ? NOT_IN_45 : NOT_IN_48;
  return { deck: pack52().filter((card) => !left.includes(card)), handSize: fifteen ? 15 : 16 };
}
