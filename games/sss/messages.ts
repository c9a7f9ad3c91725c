import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import type { SSSCardGroup } from "./rules/groups";
import type { Compared } from "./rules/playback";
import type { SssParams } from "./rules/room";

/** Three rows, the back row first. */
export type SSSArranged = readonly SSSCardGroup[];

/** The cards are dealt, and everybody arranges them at once. */
export interface SSSDeal {
  /** the player's own chair */
  index: number;
  handcards: readonly number[];
  /** arrangements to choose from, the best first; none where players arrange by hand, but for a special hand */
  hand_groups: readonly SSSArranged[];
  /** seconds to arrange */
  opt_time: number;
  cur_ju: number;
  /** seconds left of a match by the clock */
  game_time?: number;
  /** what everybody has, by chair */
  user_score: readonly number[];
}

/** Somebody has arranged. Only they know how, until all have. */
export interface SSSLaid {
  index: number;
  is_special: boolean;
  group?: SSSArranged;
}

/** How a round went for one player, and all that it has brought, in points or in gold. */
export interface SSSCompared extends Compared {
  zong_score: number;
}

/** Everybody has arranged: the rows, and what they bring. Free chairs and who came too late have none. */
export interface SSSComparison {
  compare_data: readonly (SSSCompared | null)[];
  /** what everybody has now, by chair */
  user_score: readonly number[];
  /** rounds that everybody has won on the way to the pool, by chair */
  mvp_counts: readonly number[];
}

/** How the match went for one player. */
export interface SSSMatch {
  total_score: number;
  /** rounds won, shots and home runs */
  sheng_count: number;
  daqiang_count: number;
  qld_count: number;
  /** what each round has brought; null where the player had no cards yet */
  scores: readonly (number | null)[];
}

/** What the game adds to the room's record. `status`: 3 while everybody arranges, 4 while hands are compared. */
export interface SSSRoomRecord {
  /** seconds left to arrange, or until the next round */
  opt_time: number;
  comparison: SSSComparison | null;
}

/** What it adds to that of a seat. */
export interface SSSSeatRecord {
  mvp_count: number;
  /** Whoever comes in the middle of a round has no cards in it. */
  hasCards?: boolean;
  isLiPaied?: boolean;
  /** the player's own cards, arrangements to choose from, and how they have arranged */
  handcards?: readonly number[];
  hand_groups?: readonly SSSArranged[];
  out_cards_group?: SSSArranged | null;
}

export type SSSRoomReply = RoomReply<SSSRoomRecord, SSSSeatRecord, SssParams>;

/** `notify_type`: what the server has to say. */
export const Notice = { TIME: 1, REFUSED: 2 } as const;

declare module "#protocol/bodies" {
  interface Bodies {
    [NetId.S2C_SHI_SAN_SHUI_DEAL]: SSSDeal;
    /** `special_type` is the kind of a special hand, or of the back row. */
    [NetId.C2S_SHISANSHUI_LI_CARD]: { cards_groups: SSSArranged; is_special: number; special_type: number };
    [NetId.S2C_SHISANSHUI_LI_CARD]: SSSLaid;
    [NetId.S2C_SHISANSHUI_COMPARE_CARD]: SSSComparison;
    /** The round is over; `opt_time` in seconds until the next one, 0 when there is none. */
    [NetId.S2C_SHI_SAN_SHUI_GAME_ROUND_END]: { opt_time: number };
    /** By chair; free ones have none. */
    [NetId.S2C_SHI_SAN_SHUI_GAME_TOTAL_END]: { chair_infos: readonly (SSSMatch | null)[] };
    [NetId.S2C_SHI_SAN_SHUI_NOTIFY]: { notify_type: number; opt_time?: number; msg?: string };
  }
}
