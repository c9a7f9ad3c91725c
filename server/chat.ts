import { type Body, encodeReply } from "#protocol/codec";
import { ChatType, NetId } from "#protocol/const";
import { freeLuck } from "./catalogue";
import type { Player } from "./player";
import { Refusal, record, text, whole } from "./read";
import type { Room } from "./room";

const PHRASE = /^([1-9]|1[01])$/;
const EMOJI_KEY = /^(0[1-9]|1[0-6])$/;
/** The things with a number up to this one are free to throw. */
const LAST_FREE_THING = 13;

/** The player says something to everybody at the table. */
export function chat(room: Room, player: Player, request: Body): void {
  const { chair } = room.of(player);
  const others = room.sitters.map((sitter) => sitter.chair).filter((other) => other !== chair);
  room.send(encodeReply(NetId.S2C_ROOM_CHAT, { index: chair, ...readChat(request, others) }));
}

/** Checks a chat request and gives it back as the others may see it. */
function readChat(
  { msg_type, msg_value }: Body,
  chairs: readonly number[],
): { msg_type: number; msg_value: string } {
  const value = text(msg_value);
  if (msg_type === ChatType.Words && PHRASE.test(value)) return { msg_type, msg_value: value };
  if (msg_type === ChatType.Emoji && EMOJI_KEY.test(value)) return { msg_type, msg_value: value };
  if (msg_type !== ChatType.Prop) throw new Refusal("暂未开放");
  const { to, motion } = record(value);
  const free = freeLuck.some(({ prop_id }) => prop_id === motion)
    ? to === undefined
    : chairs.includes(to as number) && whole(motion) <= LAST_FREE_THING;
  if (!free) throw new Refusal("暂未开放");
  return { msg_type, msg_value: JSON.stringify({ to, motion }) };
}
