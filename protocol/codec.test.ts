/*
 * Pins down the wire format of the codec in both directions: frames written out byte by byte are
 * compared with what the encoders produce, then decoded again. Requests travel as JSON in a frame
 * that begins with 0110, while messages from the server begin with two zero bytes, a
 * four-character id and a two-character status, followed by a typed body, a JSON body or none. The
 * last group damages valid frames and accepts two outcomes, a decoded message or a ProtocolError.
 * Spies on console.warn last for one test, because the shared cleanup restores them.
 */
import { afterEach, describe, expect, it, vi } from "vitest";
import {
  type Body,
  decodeReply,
  decodeRequest,
  deserial,
  encodeFailure,
  encodeJsonReply,
  encodeReply,
  encodeRequest,
  ProtocolError,
  serial,
} from "./codec";
import { type MessageId, NetId } from "./const";

/**
 * Text becomes its UTF-8 bytes and a number one byte: "0110", 0x0a, 2, "{}" gives 48, 49, 49, 48,
 * 10, 2, 123, 125. A length given as one number must stay below 128, since a protobuf varint takes
 * a second byte from there on.
 */
const bytes = (...parts: (string | number)[]) =>
  Uint8Array.from(
    parts.flatMap((part) => (typeof part === "string" ? [...new TextEncoder().encode(part)] : [part])),
  );

afterEach(() => vi.restoreAllMocks());

describe("requests", () => {
  it.each<[MessageId, Body | undefined, string]>([
    [NetId.C2S_JOIN_ROOM, { room_id: 123456 }, '{"room_id":123456,"cmd":"0104"}'],
    [NetId.C2S_HEARTBEAT, undefined, '{"cmd":"0005"}'],
    [NetId.C2S_FEEDBACK, { content: "好" }, '{"content":"好","cmd":"9037"}'],
  ])("%s travels as JSON with its id in cmd", (netId, body, json) => {
    // The length counts encoded bytes, not characters: 好 takes three, so `json.length` would come
    // out two short for the feedback case.
    const frame = bytes("0110", 0x0a, new TextEncoder().encode(json).length, json);
    expect(encodeRequest(netId, body)).toEqual(frame);
    expect(decodeRequest(frame)).toEqual({ netId, data: { ...body, cmd: netId } });
  });

  it("leaves the caller's record alone and sends nothing without an id", () => {
    // Writing `cmd` into a frozen object throws in a module, so this passes only while the encoder
    // puts the id into a copy.
    const body = Object.freeze({ room_id: 1 });
    encodeRequest(NetId.C2S_JOIN_ROOM, body);
    expect(() => encodeRequest(undefined as unknown as MessageId, body)).toThrow(ProtocolError);
  });

  // The "__proto__" case guards the id lookup: a plain `in` or index test on an object would find
  // that inherited name and accept it.
  it.each([
    ["an id of its own", bytes("0104")],
    ["no JSON", bytes("0110", 0x0a, 1, "{")],
    ["no id", bytes("0110", 0x0a, 2, "{}")],
    ["an id that is none", bytes("0110", 0x0a, 19, '{"cmd":"__proto__"}')],
    ["a list", bytes("0110", 0x0a, 2, "[]")],
    ["null", bytes("0110", 0x0a, 4, "null")],
    ["text instead of bytes", "1000000000" as unknown as Uint8Array],
  ])("refuses a request with %s", (_, frame) => expect(() => decodeRequest(frame)).toThrow(ProtocolError));
});

describe("messages from the server", () => {
  // Each row serves both directions: id, body and status go into the encoder, and the last column
  // is what the decoder makes of the frame. A failure comes back under id 0000, with the id of the
  // failed request nested in `data`.
  it.each<[string, Uint8Array, MessageId, Body | null, string | undefined, object]>([
    [
      "typed",
      bytes(0, 0, "0012ok", 0x0a, 2, "12", 0x12, 6, "密码"),
      NetId.S2C_LOGIN,
      { code: "12", msg: "密码" },
      undefined,
      { netId: "0012", errCode: "ok", data: { code: "12", msg: "密码" } },
    ],
    [
      "as JSON",
      bytes(0, 0, "0111ok", 0x0a, 22, '{"day":3,"cmd":"4046"}'),
      NetId.S2C_SIGN_IN_INFO,
      { day: 3 },
      undefined,
      { netId: "4046", errCode: "ok", data: { day: 3, cmd: "4046" } },
    ],
    [
      "without a body",
      bytes(0, 0, "0332ok"),
      NetId.S2C_JOIN_ROOM_NEED,
      null,
      undefined,
      { netId: "0332", errCode: "ok", data: null },
    ],
    [
      "failed",
      bytes(0, 0, "0104r3", 0x0a, 3, "无"),
      NetId.C2S_JOIN_ROOM,
      { msg: "无" },
      "r3",
      { netId: "0000", errCode: "r3", data: { netId: "0104", data: { msg: "无" } } },
    ],
    [
      "failed without a text",
      bytes(0, 0, "0104e1"),
      NetId.C2S_JOIN_ROOM,
      null,
      "e1",
      { netId: "0000", errCode: "e1", data: { netId: "0104" } },
    ],
  ])("%s", (_, frame, netId, body, status, message) => {
    const encoded = status ? encodeFailure(netId, status, body?.msg) : encodeReply(netId, body);
    expect(encoded).toEqual(frame);
    expect(decodeReply(frame)).toEqual(message);
    // The decoder must take a bare ArrayBuffer too; `slice` copies first, so that the buffer holds
    // exactly this frame.
    expect(decodeReply(frame.slice().buffer)).toEqual(message);
  });

  it("can send any id as JSON, and does where the typed body would be empty", () => {
    const ready = { index: 1, score: 0, gold: 5 };
    expect(decodeReply(encodeJsonReply(NetId.S2C_READY, ready))).toMatchObject({
      netId: "0312",
      data: ready,
    });
    // An empty repeated field takes no bytes in protobuf, so a typed body would lose `colorlist`;
    // as JSON the empty list arrives.
    expect(decodeReply(encodeReply(NetId.S2C_MJ_XUAN_QUE_NOTIFY, { colorlist: [] }))).toMatchObject({
      netId: "0945",
      data: { colorlist: [] },
    });
  });

  it("delivers a body of an undeclared type as null and drops one of an id without a type", () => {
    const warn = vi.spyOn(console, "warn").mockReturnValue();
    // The bytes 8, 1 are field 1 with the varint 1. Id 0335 has a type name but no declared
    // structure, hence null and a warning; 4046 has no name at all, hence the error.
    expect(decodeReply(bytes(0, 0, "0335ok", 8, 1))).toEqual({ netId: "0335", errCode: "ok", data: null });
    expect(warn).toHaveBeenCalledWith("未加载对应的protobuf消息结构", "Game.QuickRoom_s2c");
    expect(() => decodeReply(bytes(0, 0, "4046ok", 8, 1))).toThrow(
      "NetIdForRecv未找到消息ID对应的消息结构名称4046",
    );
  });

  it("refuses statuses and ids that the head of a frame cannot hold", () => {
    expect(() => encodeFailure(NetId.S2C_LOGIN, "kick")).toThrow(ProtocolError);
    // The id 602 has three characters and the head needs four. With a body, even an empty one, it
    // can travel inside the JSON as `cmd`.
    expect(() => encodeReply(NetId.S2C_RANK)).toThrow(ProtocolError);
    expect(decodeReply(encodeReply(NetId.S2C_RANK, {})).netId).toBe("602");
  });

  it("keeps frames in debug logs as byte values", () => {
    const frame = encodeReply(NetId.S2C_READY, { index: 1, score: -1 });
    // The text starts at the id, without the two leading zeros. The score -1 is sign-extended to
    // 64 bits, which makes a varint of ten bytes: nine times 255, then 1.
    expect(serial(frame)).toBe("48,51,49,50,111,107,8,1,16,255,255,255,255,255,255,255,255,255,1");
    expect(decodeReply(deserial(serial(frame)))).toEqual(decodeReply(frame));
    expect(() => deserial("48,x")).toThrow(ProtocolError);
  });
});

describe("damaged frames", () => {
  // Chosen for varied encodings: 300 needs two varint bytes, -20 needs ten, and 1.5 is a fraction.
  const cards = { id: 1, cards: [1, 2, 300], out_cards: [], weaves: [], score: -20, score_f: 1.5 };
  const melds = [{ weaveKind: 1, centerCard: 2, provider_id: 3, weaveCards: [2, 2] }];
  const start = { host_id: 1, cur_id: 1, cur_ju: 1, nof_left: 83, count: 4, men_info: '{"1":"东"}' };
  const deal = {
    selfCards: { ...cards, weaves: melds },
    othersCards: [cards, cards],
    notify: { wait_time: 15, actions: [], action_flag: 1 },
  };

  it.each<[string, Uint8Array, (frame: Uint8Array) => unknown]>([
    ["request", encodeRequest(NetId.C2S_LOGIN, { account: "玩家", lon: 112.9, a: [1, null] }), decodeRequest],
    ["JSON message", encodeReply(NetId.S2C_DAILY_SHARE, { days: [1, 2, 3], name: "好" }), decodeReply],
    ["typed message", encodeReply(NetId.S2C_MJ_GAME_START, { ...start, ...deal }), decodeReply],
    ["failure", encodeFailure(NetId.C2S_JOIN_ROOM, "r3", "房间不存在"), decodeReply],
  ])("a %s with wrong bytes is read as a message or raises the protocol's error", (_, frame, decode) => {
    vi.spyOn(console, "warn").mockReturnValue();
    const outcomes = { read: 0, refused: 0 };
    const attempt = (damaged: Uint8Array) => {
      try {
        decode(damaged);
        outcomes.read++;
      } catch (error) {
        // Any other error class fails the test, with the byte values in its text so that the frame
        // can be rebuilt.
        if (!(error instanceof ProtocolError)) throw new Error(`${damaged} raised ${error}`);
        outcomes.refused++;
      }
    };
    for (let at = 0; at < frame.length; at++) {
      // Cuts the frame short at each length, from empty to one byte missing.
      attempt(frame.subarray(0, at));
      for (let value = 0; value < 256; value++) {
        const damaged = frame.slice();
        damaged[at] = value;
        attempt(damaged);
        // A second wrong byte, so that a wrong length also meets wrong content.
        damaged[(at * 7 + value) % frame.length]! ^= value;
        // Odd values are never zero, so the XOR above has surely changed a byte; with 0 it would
        // repeat the previous attempt.
        if (value % 2) attempt(damaged);
      }
    }
    // Per position there is one cut, 256 single values and 128 odd ones with a second change: 385
    // attempts, or 3850 for a frame of ten bytes.
    expect(outcomes.read + outcomes.refused).toBe(frame.length * (1 + 256 + 128));
    // Keeps the test from passing emptily, as it would with a decoder that refuses everything or
    // one that accepts everything.
    expect(Math.min(outcomes.read, outcomes.refused)).toBeGreaterThan(100);
  });
});
