import type { BodyOf } from "./bodies";
import { ErrNo } from "./err-no";
import type { MessageId } from "./message-id";
import * as NetId from "./net-id";
import { parseSchema } from "./schema";
import common from "./schema/common.proto?raw";
import game from "./schema/game.proto?raw";
import login from "./schema/login.proto?raw";
import { NetIdForRecv } from "./typed-bodies";
import { type Body, messageTypes, ProtocolError } from "./wire";

export { type Body, ProtocolError };

/** A message as handlers see it. */
export interface NetMessage {
  netId: string;
  /** status of the frame; requests and replayed messages have none */
  errCode?: string;
  /** null when the frame had no body */
  data: Body | null;
}

/** In bytes: the server cuts off who sends more in one message. */
export const LONGEST_REQUEST = 32 * 1024;

/** One binary message of the socket, as it was received. */
export type Frame = ArrayBuffer | Uint8Array;

let types: ReturnType<typeof messageTypes> | undefined;

/** The first message has the schema read: the first screen has no time for it. */
const typeOf = (name: string) => (types ??= messageTypes(parseSchema([game, login, common]))).get(name);
const jsonRequest = () => typeOf("Game.Json_c2s")!;
const jsonReply = () => typeOf("Game.Json_s2c")!;
const failure = () => typeOf("Common.Error")!;

/** A request to the server. Whatever its id, it travels as JSON inside `C2S_JSON`. */
export const encodeRequest = <Id extends MessageId>(
  netId: Id,
  body: BodyOf<Id> | null = null,
): Uint8Array<ArrayBuffer> => frame(NetId.C2S_JSON, jsonRequest().encode(wrap(netId, body)));

/** Reads a request. `data` is all that the client sent, its id in `cmd` included. */
export function decodeRequest(received: Frame): NetMessage {
  const bytes = bytesOf(received);
  if (ascii(bytes, 0, 4) !== NetId.C2S_JSON) throw new ProtocolError("A request must travel as JSON");
  return unwrap(jsonRequest().decode(bytes.subarray(4)));
}

/** A message to a client. An id with a typed body carries the fields of its type and no others. */
export function encodeReply<Id extends MessageId>(
  netId: Id,
  body: BodyOf<Id> | null = null,
): Uint8Array<ArrayBuffer> {
  const typed = body && typeOf(NetIdForRecv[netId] ?? "")?.encode(body);
  if (typed?.length) return reply(netId, ErrNo.OK, typed);
  // An empty body would arrive as none at all.
  return body ? encodeJsonReply(netId, body) : reply(netId, ErrNo.OK, []);
}

/** Tells a client that its request has failed, with the text for the player, if there is one. */
export const encodeFailure = (netId: MessageId, status: string, msg?: string): Uint8Array<ArrayBuffer> =>
  reply(netId, status, msg === undefined ? [] : failure().encode({ msg }));

/** A message to a client as JSON, whatever its id: for fields that the typed body of the id lacks. */
export const encodeJsonReply = <Id extends MessageId>(netId: Id, body: BodyOf<Id>): Uint8Array<ArrayBuffer> =>
  reply(NetId.S2C_JSON, ErrNo.OK, jsonReply().encode(wrap(netId, body)));

/**
 * Reads a message from the server. One whose status is not "ok" becomes an `S2C_ERROR` about the failed id, so that
 * the handlers of that id never see it.
 */
export function decodeReply(received: Frame): NetMessage {
  const bytes = bytesOf(received);
  if (bytes.length < 8) throw new ProtocolError("A frame without id and status");
  const netId = ascii(bytes, 2, 6);
  const errCode = ascii(bytes, 6, 8);
  const body = bytes.subarray(8);
  if (errCode !== ErrNo.OK) {
    const data = body.length ? { netId, data: failure().decode(body) } : { netId };
    return { netId: NetId.S2C_ERROR, errCode, data };
  }
  if (!body.length) return { netId, errCode, data: null };

  const typeName = NetIdForRecv[netId];
  if (!typeName) throw new ProtocolError(`NetIdForRecv未找到消息ID对应的消息结构名称${netId}`);
  const type = typeOf(typeName);
  if (!type) console.warn("未加载对应的protobuf消息结构", typeName);
  const data = type?.decode(body) ?? null;
  return netId === NetId.S2C_JSON ? { errCode, ...unwrap(data!) } : { netId, errCode, data };
}

/** A received frame as debug logs keep it: its byte values from the id on, joined by commas. */
export const serial = (received: Frame): string => bytesOf(received).subarray(2).join(",");

/** The frame of a {@link serial} text, to be decoded like a received one. */
export function deserial(text: string): Uint8Array<ArrayBuffer> {
  const values = text.split(",").map(Number);
  if (!values.every((value) => Number.isInteger(value) && value >= 0 && value < 256))
    throw new ProtocolError("Not a list of byte values");
  return frame("\0\0", values);
}

function bytesOf(received: Frame): Uint8Array {
  if (received instanceof Uint8Array) return received;
  if (received instanceof ArrayBuffer) return new Uint8Array(received);
  throw new ProtocolError("A frame must be binary");
}

const ascii = (bytes: Uint8Array, from: number, to: number): string =>
  String.fromCharCode(...bytes.subarray(from, to));

function frame(head: string, body: ArrayLike<number>): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(head.length + body.length);
  for (let i = 0; i < head.length; i++) bytes[i] = head.charCodeAt(i);
  bytes.set(body, head.length);
  return bytes;
}

function reply(netId: string, status: string, body: ArrayLike<number>): Uint8Array<ArrayBuffer> {
  if (netId.length !== 4 || status.length !== 2)
    throw new ProtocolError(`The head of a frame cannot hold "${netId}" and "${status}"`);
  return frame(`\0\0${netId}${status}`, body);
}

/** What an id in `cmd` looks like. */
const ID = /^\w{3,4}$/;

function wrap(netId: MessageId, body: Body | null): Body {
  if (!ID.test(netId)) throw new ProtocolError(`No message has the id ${netId}`);
  return { jsondata: JSON.stringify({ ...body, cmd: netId }) };
}

function unwrap({ jsondata }: Body): { netId: string; data: Body } {
  let data: Body | null = null;
  try {
    data = JSON.parse(jsondata);
  } catch {
    // The parser's own error quotes the text, which may hold a password.
  }
  if (typeof data?.cmd !== "string" || !ID.test(data.cmd))
    throw new ProtocolError("A JSON message without an id");
  return { netId: data.cmd, data };
}
