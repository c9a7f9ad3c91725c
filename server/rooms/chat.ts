import { type Body, encodeReply } from "#protocol/codec";
import { ChatType, NetId } from "#protocol/const";
import { luck, payForLuck, tellOfLuck } from "../economy/luck";
import type { Player } from "../player";
import { Refusal, record, text, whole } from "../read";
import type { Room } from "./room";

const PHRASE = /^[1-9]\d?$/;
/** What players of most games can say with one press. */
const USUAL_PHRASES = 11;
const EMOJI_KEY = /^(0[1-9]|1[0-6])$/;
/** The things with a number up to this one are free to throw. */
const LAST_FREE_THING = 13;

/** The milliseconds between two of a kind, a little less than the client waits: messages don't travel evenly. */
const PAUSES = { words: 900, thing: 4700, luck: 900, voice: 900 };

/** The player says something to everybody at the table. What comes too soon after the last is dropped without a word. */
export function chat(room: Room, player: Player, request: Body): void {
  const { chair } = room.of(player);
  const others = room.sitters.map((sitter) => sitter.chair).filter((other) => other !== chair);
  const { kind, ...said } = readVoice(room, player, request) ?? readChat(request, others, room.game.phrases);
  const now = room.server.clock.elapsed();
  if (now - (player.said.get(kind) ?? Number.NEGATIVE_INFINITY) < PAUSES[kind]) return;
  const { accounts } = room.server;
  if (kind === "luck") payForLuck(accounts, player, whole(record(said.msg_value).motion));
  player.said.set(kind, now);
  room.send(encodeReply(NetId.S2C_ROOM_CHAT, { index: chair, ...said }));
  if (kind === "luck") tellOfLuck(accounts, player);
}

/** What the player has just sent here by voice, where the room's owner lets them speak. */
function readVoice(room: Room, { uid }: Player, { msg_type, msg_value }: Body) {
  if (msg_type !== ChatType.Voice) return null;
  const value = text(msg_value);
  if (room.level || room.options.params.close_mic === 1 || !room.server.voices.isOf(uid, value))
    throw new Refusal("暂未开放");
  return { kind: "voice" as const, msg_type, msg_value: value };
}

/** Checks a chat request and gives it back as the others may see it. */
function readChat(
  { msg_type, msg_value }: Body,
  chairs: readonly number[],
  phrases = USUAL_PHRASES,
): { kind: keyof typeof PAUSES; msg_type: number; msg_value: string } {
  const value = text(msg_value);
  if (msg_type === ChatType.Words && PHRASE.test(value) && Number(value) <= phrases)
    return { kind: "words", msg_type, msg_value: value };
  if (msg_type === ChatType.Emoji && EMOJI_KEY.test(value))
    return { kind: "words", msg_type, msg_value: value };
  if (msg_type !== ChatType.Prop) throw new Refusal("暂未开放");
  const { to, motion } = record(value);
  const isOffered = luck.some(({ prop_id }) => prop_id === motion)
    ? to === undefined
    : chairs.includes(to as number) && whole(motion) <= LAST_FREE_THING;
  if (!isOffered) throw new Refusal("暂未开放");
  return { kind: to ? "thing" : "luck", msg_type, msg_value: JSON.stringify({ to, motion }) };
}
