import type { RoomReply } from "#protocol/bodies/rooms";

/** A table at which everybody's cards are open, as the player of that number sees it from their seat. */
export function seenFrom<Reply extends RoomReply>(reply: Reply, uid: number): Reply {
  const seats = [reply.selfInfo, ...reply.othersInfo];
  const self = seats.find((seat) => seat.uid === uid) ?? reply.selfInfo;
  return { ...reply, selfInfo: self, othersInfo: seats.filter((seat) => seat !== self) };
}
