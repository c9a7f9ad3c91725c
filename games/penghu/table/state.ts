import { WuFuState } from "#games/shared/zipai/codes";
import type { ZipaiOffer, ZipaiResult, ZipaiRoomRecord, ZipaiSeatRecord } from "#games/shared/zipai/messages";
import type { RoomReply } from "#protocol/bodies/rooms";

/** What only Penghu's players know of a round. */
export interface PenghuFacts {
  /** What the round has brought so far, by chair, the first one's first. Groups of equal cards are paid at once. */
  points: readonly number[];
  /** how often in a row the banker has won before */
  wins: number;
  /** the chairs that were dealt no pair */
  withoutPair: readonly number[];
  /** the chairs that play for five groups of equal cards */
  forFive: readonly number[];
  /** The player is asked whether they do. */
  asksForFive: boolean;
  /** Replays: what each chair may do with the card in the middle. */
  offered: NonNullable<ZipaiOffer["offers"]>;
}

export const noFacts: PenghuFacts = {
  points: [],
  wins: 0,
  withoutPair: [],
  forFive: [],
  asksForFive: false,
  offered: [],
};

export function readFacts({ roomInfo, selfInfo, othersInfo }: RoomReply): PenghuFacts {
  const records = [selfInfo as ZipaiSeatRecord, ...(othersInfo as ZipaiSeatRecord[])];
  records.sort((a, b) => a.index - b.index);
  const chairsWith = (test: (record: ZipaiSeatRecord) => boolean) =>
    records.filter(test).map(({ index }) => index);
  return {
    points: records.map(({ points = 0 }) => points),
    wins: (roomInfo as ZipaiRoomRecord).zhuang_count ?? 0,
    withoutPair: chairsWith(({ is_wu_dui }) => is_wu_dui === 1),
    forFive: chairsWith(({ wu_fu_tips_flag }) => wu_fu_tips_flag === WuFuState.BAOJIN),
    offered: [],
    asksForFive: (selfInfo as ZipaiSeatRecord).wu_fu_tips_flag === WuFuState.NOTIFY,
  };
}

export const afterPaying = (facts: PenghuFacts, paid: readonly number[]): PenghuFacts => ({
  ...facts,
  points: paid.map((points, i) => points + (facts.points[i] ?? 0)),
});

export const afterResult = (facts: PenghuFacts, { result }: ZipaiResult): PenghuFacts => ({
  ...facts,
  points: result.map(({ points }) => points),
});
