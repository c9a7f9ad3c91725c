/**
 * Four players who make two teams choose their places before the first round. Chairs and places count from 1: the first
 * and the third are partners, and so are the others.
 */
import type { IdOf } from "#protocol/bodies";
import type { SeatRecord } from "#protocol/bodies/rooms";
import type { MessageId } from "#protocol/const";

/** The ids of a game's messages about it. */
export interface TeamMessages {
  /** The request for a place; everybody is told of it. */
  readonly choose: IdOf<{ selectIndex: number }>;
  readonly chosen: IdOf<TeamRecord>;
  /** The request to hear who has chosen what, and its answer. */
  readonly ask: MessageId;
  readonly asked: IdOf<TeamRecord>;
  /** All have a place, and sit down there. */
  readonly settled: IdOf<TeamsSettled>;
}

export interface TeamRecord {
  /** by chair: the place that the player has chosen; -1 before */
  choose_success_user: readonly number[];
  /** by place: the chair that has chosen it; -1 while it is free */
  choose_group: readonly number[];
}

export interface TeamsSettled {
  me_new_chair_id: number;
  update_user_info: readonly SeatRecord[];
}
