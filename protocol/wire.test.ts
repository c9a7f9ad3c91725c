/*
 * Checks the schema parser and the message types against protobufjs: both load the same texts, and
 * generated bodies must give equal bytes and read back alike. Hand-written bytes then cover
 * defaults, unknown fields and both forms of lists, and bad bodies and schema texts must raise
 * errors.
 */
import protobuf from "protobufjs";
import { describe, expect, it } from "vitest";
import { type Field, parseSchema } from "./schema";
import common from "./schema/common.proto?raw";
import game from "./schema/game.proto?raw";
import login from "./schema/login.proto?raw";
import { type Body, messageTypes, ProtocolError } from "./wire";

/** What the texts declare, for us and for the library that serves as the reference. */
function load(...texts: string[]) {
  const schema = parseSchema(texts);
  const reference = new protobuf.Root();
  // Without `keepCase` the library would turn names like `room_id` into camel case, and they would
  // no longer match ours.
  for (const text of texts) protobuf.parse(text, reference, { keepCase: true });
  return { schema, types: messageTypes(schema), reference };
}

const { schema, types, reference } = load(common, login, game);

/**
 * Values at the edges: 127 and 128 take one and two bytes, -1 takes ten. The floats are exact in
 * 32 bits, so they compare equal after a round trip. A scalar type without an entry here would be
 * mistaken for a message by `sample`.
 */
const SAMPLES: Record<string, unknown[]> = {
  int32: [-1, 0, 127, 128, 2147483647, -2147483648],
  float: [-0.5, 1.25, 113.5],
  bool: [true, false],
  string: ["", "玩家🀄", "\uFEFFa"],
};

/** A body with every field, or with the required ones only. */
function sample(message: string, all: boolean): Body {
  // The field number picks the value, so neighbours differ: an int32 field 4 gets 2147483647. A
  // message type that contains itself would recurse without end when `all` is set.
  const value = ({ type, number }: Field, i = 0) =>
    SAMPLES[type] ? SAMPLES[type][(number + i) % SAMPLES[type].length] : sample(type, all);
  return Object.fromEntries(
    schema.messages
      .get(message)!
      .filter(({ label }) => all || label === "required")
      .map((field) => [
        field.name,
        field.label === "repeated" ? [0, 1].map((i) => value(field, i)) : value(field),
      ]),
  );
}

describe("message bodies", () => {
  it.each([...types.keys()])("%s is written and read like the reference does it", (name) => {
    const type = types.get(name)!;
    const other = reference.lookupType(name);
    for (const all of [true, false]) {
      const body = sample(name, all);
      const bytes = Uint8Array.from(other.encode(other.fromObject(body)).finish());
      expect(type.encode(body)).toEqual(bytes);
      // Only a partial match, because `decode` also fills in declared defaults, which `toObject`
      // leaves out here.
      expect(type.decode(bytes)).toMatchObject(other.toObject(other.decode(bytes), { arrays: true }));
      if (all) expect(type.decode(bytes)).toEqual(body);
    }
  });

  it.each([
    ["Game.JieSanRoom_s2c", [8, 2], { index: 2, time: 120 }],
    [
      "Game.JHJieSuan_s2c",
      [8, 1, 16, 1, 24, 9],
      { total_ju: 1, cur_ju: 1, host_id: 9, win_id: -1, players: [], results: [] },
    ],
    ["Game.MJOperateActions", [], {}],
    ["Game.MJNotifyDrawCard_s2c", [8, 1, 16, 0, 24, 9], { id: 1, card: 0, nof_left: 9 }],
    ["Login.Login_s2c", [10, 2, 49, 50, 18, 0], { code: "12", msg: "" }],
  ])("%s: absent fields stay absent, but for lists and declared defaults", (name, bytes, body) => {
    // In the first case 8 is the tag of field 1 (1 * 8 + 0) and 2 its value; `time` is not in the
    // bytes, so 120 is its default. A zero or an empty text that was sent counts as present.
    expect(types.get(name)!.decode(Uint8Array.from(bytes))).toEqual(body);
  });

  it("passes over fields that the type does not know", () => {
    const known = types.get("Game.InLine_s2c")!;
    // Field 15 in each wire kind that `skip` knows: a varint, eight bytes, a block of one byte,
    // four bytes. A wrong length would misread the 8, 3 that follows.
    const extra = [0x78, 0x80, 1, 0x79, 1, 2, 3, 4, 5, 6, 7, 8, 0x7a, 1, 9, 0x7d, 1, 2, 3, 4];
    expect(known.decode(Uint8Array.from([...extra, 8, 3]))).toEqual({ index: 3 });
    expect(known.encode({ index: 3, gold: 5 })).toEqual(Uint8Array.from([8, 3]));
  });

  it.each([
    ["a missing field", { room_id: 1 }, /RoomServer_s2c.service_name is missing/],
    ["a number that does not fit", { room_id: 2 ** 31, service_name: "" }, /room_id/],
    ["a fraction in a whole number", { room_id: 0.5, service_name: "" }, /room_id/],
    ["a number for a text", { room_id: 1, service_name: 5 }, /service_name/],
  ])("refuses to write %s", (_, body, message) => {
    // An empty `service_name` is not missing. The RangeError or TypeError of a bad value is
    // wrapped, so callers meet one error class that names the field.
    const write = () => types.get("Game.RoomServer_s2c")!.encode(body);
    expect(write).toThrow(ProtocolError);
    expect(write).toThrow(message);
  });
});

describe("the schema language", () => {
  // `sint` has no type on purpose; the first test replaces that line, the second expects it to
  // fail. The default WEST becomes -2, which an empty Inner then reads as its seat.
  const text = `syntax = "proto2"; // kinds that today's messages do not use
    package T;
    enum Seat { EAST = 1; WEST = -2; }
    message Outer {
      message Inner { optional Seat seat = 1 [default = WEST]; }
      repeated int32 packed = 1 [packed = true];
      repeated sint = 2;
    }`;

  it("knows enumerations, 64-bit numbers and packed lists", () => {
    const { types, reference } = load(
      text.replace(
        "repeated sint = 2;",
        "repeated int32 loose = 2; repeated Inner inner = 3; optional int64 big = 16; optional uint64 most = 17;",
      ),
    );
    const outer = types.get("T.Outer")!;
    const other = reference.lookupType("T.Outer");
    const body = {
      packed: [1, -1, 300],
      loose: [5, 6],
      inner: [{ seat: 1 }, { seat: -2 }],
      big: -(2 ** 40),
      most: 2 ** 53 - 1,
    };
    const bytes = outer.encode(body);
    expect(bytes).toEqual(Uint8Array.from(other.encode(other.fromObject(body)).finish()));
    expect(outer.decode(bytes)).toEqual(body);
    // Either form of a list is read, whatever the schema says.
    expect(outer.decode(Uint8Array.from([8, 1, 8, 2, 18, 2, 5, 6, 26, 0]))).toEqual({
      packed: [1, 2],
      loose: [5, 6],
      inner: [{ seat: -2 }],
    });
    // Too large for a plain number: the digits are kept as a text, and go back as they came.
    const huge = { packed: [], loose: [], inner: [], most: "18446744073709551615" };
    expect(outer.decode(outer.encode(huge))).toEqual(huge);
  });

  it("rejects what it does not understand", () => {
    expect(() => load(text)).toThrow("repeated sint = 2");
    // The parser leaves a type it cannot find as written; `messageTypes` is what refuses it.
    expect(() => messageTypes(parseSchema(["message A { optional Nowhere b = 1; }"]))).toThrow("Nowhere");
  });
});
