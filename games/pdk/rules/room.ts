import { BIG_JOKER, pack52, SMALL_JOKER } from "../../shared/poker/cards";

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

type Options = Partial<Record<"san_yi" | "si_san" | "aaa" | "zha_chai", number>>;

/** The part of a room record that the rules read; `params` comes as JSON text from the server. */
export interface PdkRoomRecord {
  roomInfo?: { params?: string | object };
}

/** The rules of a room. Gold rooms keep their options inside the level's own configuration. */
export function rulesOf(record?: PdkRoomRecord | null): PdkRules {
  const source = record?.roomInfo?.params || {};
  const params: Options & { cnf?: { params?: Options } } =
    typeof source === "string" ? JSON.parse(source) : source;
  const options = { ...params, ...params.cnf?.params };
  return {
    threeWithOne: options.san_yi === 1,
    fourWithThree: options.si_san === 1,
    threeAces: options.aaa === 1,
    splitBombs: (options.zha_chai ?? 1) === 1,
  };
}

/** Twos and aces that the short decks leave out: one two stays, and three aces or only one. */
const NOT_IN_48 = [0x02, 0x12, 0x22, 0x31];
const NOT_IN_45 = [0x02, 0x12, 0x22, 0x01, 0x11, 0x21, 0x3d];

/** The deck of a variant (its server sub type) and how many cards each player gets. */
export function dealOf(subType: number, pokeType = 1): { deck: number[]; handSize: number } {
  if (subType === 4) return { deck: [...pack52(), SMALL_JOKER, BIG_JOKER], handSize: 16 };
  const fifteen = subType === 2 || subType === 5 || pokeType === 2;
  const left = fifteen ? NOT_IN_45 : NOT_IN_48;
  return { deck: pack52().filter((card) => !left.includes(card)), handSize: fifteen ? 15 : 16 };
}
